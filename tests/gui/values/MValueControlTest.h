#pragma once

#include "gui/values/MControlValue.h"
#include "gui/window/layouts/MLayoutSide.h"
#include "tests/support/gui/MEventSpy.h"
#include "tests/support/gui/MWindowTest.h"
#include "values/MValueNumber.h"

// A window with one control, and two numbers from 0 to 1000 whose steps are 1.
class MValueControlTest : public MWindowTest {
protected:
    // Shows a control of 200 by 20 pixels, alone in the window.
    template <typename Control, typename... Arguments>
    Control& Show(Arguments&&... arguments)
    {
        notified.reset();
        window = std::make_unique<MWindow>();
        window->layout.minimalClientSize = { 300, 200 };
        Control& control = window->Add<Control>("control", std::forward<Arguments>(arguments)...);
        control.layout.styleSized = false;
        control.Place({ 40, 100, 200, 20 });
        notified.emplace(control.onNotify);
        Open(*window);
        return control;
    }

    static MString Shown(const MControlValue& control) { return control.GetContent().GetText(); }

    MValueNumber<double> number{ 500, 0, 1000 };
    MValueNumber<double> upper{ 800, 0, 1000 };
    std::unique_ptr<MWindow> window;
    std::optional<MEventSpy<MOnNotifyParams>> notified;
};
