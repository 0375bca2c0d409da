#pragma once

#include "gui/controls/MCaptionButton.h"
#include "gui/lists/MMenu.h"

#include <functional>

// A caption button that pops up a menu, which is filled anew at each click. The choice is carried out when the menu has
// closed; without one nothing is.
MCaptionButton& AddMenuButton(MControl& owner, MString name, MString menuName, MContentData content,
    std::function<void(MMenu&)> fill, std::function<void(MMenuItem::Id)> carryOut);
