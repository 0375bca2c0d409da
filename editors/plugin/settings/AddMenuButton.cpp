#include "editors/plugin/settings/AddMenuButton.h"

#include "gui/window/MTopLevel.h"
#include "gui/window/MWindowSlot.h"
#include "gui/window/Rules.h"

namespace {

// The choice is posted, so that a command may open dialogs after the menu and its mouse event are gone.
struct PostedMenuChoice final : MEventTarget {
    MMenuItem::Id id = MMenuItem::noId;
    MEvent<MOnNotifyParams> onChosen;
};

} // namespace

MCaptionButton& AddMenuButton(MControl& owner, MString name, MString menuName, MContentData content,
    std::function<void(MMenu&)> fill, std::function<void(MMenuItem::Id)> carryOut)
{
    MCaptionButton& button = AddCaptionButton(owner, std::move(name), std::move(content));
    auto& slot = owner.AddOwnedObject(std::make_unique<MWindowSlot>());
    auto& choice = owner.AddOwnedObject(std::make_unique<PostedMenuChoice>());
    On(owner, choice.onChosen, [&choice, carryOut] { carryOut(choice.id); });

    On(owner, button.onClick, [&owner, &slot, &choice, fill, menuName] {
        auto menu = std::make_unique<MMenu>(menuName);
        fill(*menu);
        menu->GetTopLevel().SetOwner(&owner);
        On(*menu, menu->onClose, [&choice, &closed = *menu] {
            if (closed.GetChosenId() == MMenuItem::noId)
                return;
            choice.id = closed.GetChosenId();
            choice.onChosen.Post({});
        });
        slot.Show(std::move(menu));
    });
    return button;
}
