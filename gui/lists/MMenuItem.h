#pragma once

#include "core/events/MEvent.h"
#include "core/events/MOnNotifyParams.h"
#include "gui/lists/MListItem.h"

class MMenu;

// A row of a menu.
class MMenuItem : public MListItem {
public:
    using Id = std::int64_t;
    using Icon = std::optional<MStdIcon>;
    // Choosing an item with this id is like cancelling.
    static constexpr Id noId = -1;

    MMenuItem(MContentData content, Id id);
    ~MMenuItem() override;

    // These make items that leave room for an icon, so that all texts of a menu line up. The texts are markup: names
    // from outside go through EscapeMarkup.
    static std::unique_ptr<MMenuItem> WithIcon(const MString& text, Icon icon, Id id);
    static std::unique_ptr<MMenuItem> WithBitmap(const MString& text, MImageSource bitmap, Id id);
    static std::unique_ptr<MMenuItem> WithDescription(
        const MString& title, const MString& description, Icon icon, Id id);
    static std::unique_ptr<MMenuItem> Separator();

    bool IsSeparator() const { return isSeparator; }
    MContentData GetContent(bool) const override { return content; }
    // Posts onChoose and returns the item's id.
    Id Choose();

    MContentData content;
    std::optional<MImageSource> image; // before the content; an empty one takes the same room
    Id id;
    std::unique_ptr<MMenu> submenu;
    MEvent<MOnNotifyParams> onChoose;

private:
    bool isSeparator = false;
};
