#pragma once

class MControl;

// Which control of a window gets the keys. The tab order is the tree's depth-first order. That order is looked up when
// it is needed, so rebuilding a part of the tree can't break it.
class MFocus {
public:
    enum class Direction { Next, Previous };

    explicit MFocus(MControl& window)
        : window(window)
    {
    }

    MControl* GetControl() const { return focused; }
    // Nothing happens for a control that can't take the focus.
    void Set(MControl& control);
    // Gives the focus to the first tab stop, unless a shown control has it already. In an embedded window, where a key
    // that was meant for the host must change nothing, only the user gives a control the focus.
    void SetInitial();
    // The next or previous tab stop; `from` itself when there is no other.
    MControl& FindTabStop(MControl& from, Direction direction) const;
    // Moves the focus out of a control that was hidden or disabled: to the next tab stop, or to none.
    void MoveOutOf(MControl& control);
    void Forget(const MControl& control);

private:
    void Change(MControl* control);

    MControl& window;
    MControl* focused = nullptr;
};
