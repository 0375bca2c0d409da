#pragma once

#include "core/MGuard.h"
#include "gui/window/MWindow.h"
#include "gui/window/memory/MMemoryDesktop.h"
#include "tests/support/PrintText.h"
#include "tests/support/gui/MFlatStyle.h"
#include "tests/support/gui/PrintGeometry.h"

#include <gtest/gtest.h>

// The fixture of everything that needs windows: a desktop in memory, with all its gestures, in the flat style.
//
//     using Button = MWindowTest;
//     TEST_F(Button, IsPressedByAClick)
//     {
//         MWindow window;
//         MButton& button = window.AddClient<MButton>("go", ...);
//         Open(window);
//         Click(button);
//
// A test fails when a modal loop found no end, a modal step found no loop, or a handler raised a foreign exception.
class MWindowTest : public testing::Test, public MMemoryDesktop {
protected:
    explicit MWindowTest(std::unique_ptr<MStyle> style = std::make_unique<MFlatStyle>())
        : MMemoryDesktop(std::move(style))
        , outerHook(
              std::exchange(traceHook, [](const MString& text) { ADD_FAILURE() << testing::PrintToString(text); }))
    {
    }

    ~MWindowTest() override
    {
        EXPECT_EQ(GetSystem().CountStuckLoops(), 0) << "a modal window was never closed";
        EXPECT_EQ(GetSystem().CountUnusedModalSteps(), 0) << "a modal window never opened";
        traceHook = outerHook;
    }

    MFlatStyle& GetFlatStyle() { return dynamic_cast<MFlatStyle&>(GetWindows().GetStyle()); }

    // Checks that nothing on the screen is stale: painting the whole window anew changes no pixel.
    testing::AssertionResult IsUpToDate(MControl& window)
    {
        const MBitmap before = TakePicture(window);
        window.Repaint();
        const MBitmap after = TakePicture(window);
        if (before.GetSize() != after.GetSize())
            return testing::AssertionFailure() << "the window had the wrong size";
        for (int y = 0; y < after.GetHeight(); ++y)
            for (int x = 0; x < after.GetWidth(); ++x)
                if (before.At(x, y) != after.At(x, y))
                    return testing::AssertionFailure() << "the first stale pixel is " << x << ", " << y;
        return testing::AssertionSuccess();
    }

private:
    void (*outerHook)(const MString&);
};
