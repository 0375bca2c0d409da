#pragma once

#include "gui/draw/MDrawer.h"
#include "gui/window/MControl.h"
#include "gui/window/MTopLevel.h"

#include <functional>
#include <string>

// A frameless test control: it has the size that it is given, logs its events, and passes them to a test's handler.
class MProbe : public MControl {
public:
    explicit MProbe(MControl* parent, MString name = {}, MSize content = { 40, 20 }, MPoint ratio = { 100, 100 })
        : MControl(parent, std::move(name))
        , content(content)
    {
        SetControlType(MControlType::NoBackground);
        layout.ratio = ratio;
        Place(MRect::OfSize(content));
    }

    MSize GetContentSize() override { return content; }
    MStretchFlags GetStretchFlags() const override { return stretches |= MControl::GetStretchFlags(); }
    // Wraps like text: its width times its height stays the same.
    int ComputePlasticControlSize(MAxis, int extent) override { return area / std::max(extent, 1); }

    std::string TakeLog() { return std::exchange(log, {}); }

    MSize content;
    int area = 0;
    mutable MStretchFlags stretches;
    MColor color = {};
    std::function<bool(const MSystemEvent&)> handler;
    std::vector<MRect> painted;
    int ticks = 0;

protected:
    bool OnEvent(const MSystemEvent& event) override
    {
        static constexpr const char* names[]
            = { "down", "rdown", "mdown", "up", "rup", "mup", "double", "rdouble", "mdouble", "", "wheel", "enter",
                  "leave", "key", "keyup", "char", "focus", "unfocus", "activation", "collapse", "hidden", "popup" };
        if (event.type != MSystemEvent::MouseMove)
            log += (log.empty() ? "" : " ") + std::string(names[event.type]);
        if (const auto own = handler; own && own(event)) // a copy, since it may destroy this control
            return true;
        return MControl::OnEvent(event);
    }

    void Paint(MDrawer& drawer) override
    {
        painted.push_back(drawer.GetClipRect());
        drawer.FillRectangle(MRect::OfSize(GetSize()), color);
    }

    void OnTimer() override { ++ticks; }

private:
    std::string log;
};
