#pragma once

#include "adapter/MCorvaneAudioEffectPlugin.h"
#include "core/text/MFormat.h"
#include "editors/plugin/MEditor.h"
#include "gui/controls/MButton.h"
#include "gui/edits/MEdit.h"
#include "gui/window/layouts/MLayoutSide.h"

#include <thread>

// An editor that says what happens to it. Along its top edge, a third of the width each: a button that asks a question
// in a modal window, one that lays the window out slowly, and a text field.
class MProbeEditor final : public MEditorWindow {
public:
    using Report = std::function<void(const MString&)>;

    static void Install(MCorvaneAudioEffectPlugin& plugin, Report report)
    {
        plugin.editor.defaultSize = { 300, 200 };
        plugin.editor.factory = [&plugin, report] {
            return std::make_unique<MEditor>([&] { return std::make_unique<MProbeEditor>(plugin, report); });
        };
    }

    MProbeEditor(MCorvaneAudioEffectPlugin& plugin, Report report)
        : MEditorWindow(plugin)
        , report(std::move(report))
    {
        SetCaptionType(MCaptionType::None);
        MLayout& row = AddLayout<MLayoutTop>();
        row.Add<MButton>("ask", "Ask").onClick.Connect(this, &MProbeEditor::OnAsk);
        row.Add<MButton>("slow", "Slow").onClick.Connect(this, &MProbeEditor::OnSlow);
        row.Add<MEdit>("text").onNotify.Connect(this, &MProbeEditor::OnText);
    }
    ~MProbeEditor() override { report("gone"); }

private:
    void UpdateClientRectangle() override
    {
        if (std::exchange(isSlow, false))
            std::this_thread::sleep_for(std::chrono::seconds(1));
        MEditorWindow::UpdateClientRectangle();
    }

    void OnAsk(const MOnClickParams&)
    {
        MWindow question("", { .title = "Question" });
        question.AddClient<MButton>("ok", MButton::Kind::OK);
        report("asking");
        const bool isCancelled = question.ShowModal(this) == MModalValue::Cancel;
        // Uses the plugin after the dialog, as real handlers do.
        report(Format("{0} {1}", plugin.productName, isCancelled ? "cancelled" : "answered"));
    }

    void OnSlow(const MOnClickParams&)
    {
        isSlow = true;
        Repaint();
        report("laid out");
    }

    void OnText(const MOnNotifyParams&) { report(static_cast<MEdit*>(FindControl("text"))->GetText()); }

    Report report;
    bool isSlow = false;
};
