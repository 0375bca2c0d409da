/*
 * Steps through a paragraph's runs character by character and gives the line breaker the
 * measurements of each. An object counts as one character, for the placeholder in its run. The
 * cursor keeps pointers to the context and the runs, so both must outlive it. Once IsEnd is true,
 * there is no run to ask about or to step over.
 */
#pragma once

#include "gui/draw/MDrawer.h"
#include "gui/draw/MFont.h"
#include "gui/draw/MTextUnit.h"
#include "gui/text/MSTMLRun.h"

#include <span>

// The Cursor of MLineBreaker for the runs of a paragraph.
class MSTMLRunCursor {
public:
    MSTMLRunCursor(const MSTMLPaintContext& context, std::span<const MSTMLRun> runs)
        : context(&context)
        , run(runs.data())
        , end(runs.data() + runs.size())
    {
        EnterRun();
    }

    bool IsEnd() const { return run == end; }
    void Next()
    {
        if (++position == run->text.Length()) {
            ++run;
            EnterRun();
        }
    }
    MTextUnit Get() const
    {
        if (font)
            return font->GetUnit(GetCharacter());
        const MSize size = run->object->GetNaturalSize(*context);
        return { MTextUnit::object, size.width, 0, size.height };
    }

    const MSTMLRun& GetRun() const { return *run; }
    char16_t GetCharacter() const { return run->text[position]; }
    const MFont& GetFont() const { return *font; }

private:
    void EnterRun()
    {
        // Empty runs are skipped, so that `position` 0 is a valid character everywhere but at the
        // end.
        while (run != end && run->text.IsEmpty())
            ++run;
        position = 0;
        font = run == end || run->object ? nullptr : &context->style.GetFont(run->style.font.value_or(context->font));
    }

    const MSTMLPaintContext* context;
    const MSTMLRun* run;
    const MSTMLRun* end;
    const MFont* font = nullptr; // none at an object
    int position = 0;
};
