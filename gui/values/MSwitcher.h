#pragma once

#include "gui/values/MControlValue.h"

// One of several items: a click shows all of them, and two arrows at the right end step through them.
class MSwitcher : public MControlValue {
public:
    explicit MSwitcher(MControl* parent, MString name = {}, MValueHandle value = {});

    MStdCursor GetCursor(MPoint point) const override;
    void WriteHelp(MXMLElement& help) const override;

protected:
    bool OnEvent(const MSystemEvent& event) override;

private:
    void AddArrow(MString name, MStdIcon icon, int direction);
    void OnArrow(const MOnClickParams& click);
    bool OnKey(const MSystemEvent& event);
    void Increment(int direction);
};
