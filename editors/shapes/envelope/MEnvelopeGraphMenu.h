#pragma once

#include "editors/shapes/envelope/MEditedEnvelope.h"
#include "gui/graphs/MGraphAxis.h"
#include "gui/lists/MWindowMenu.h"

class MButton;
class MCheckBox;
class MGraphEditor;

// The context menu of a curve: its options, and the properties of some of its points, the targets. Every change takes
// effect at once.
class MEnvelopeGraphMenu : public MWindowMenu {
public:
    // "Insert point" is offered only when `insertion` gives a place for it.
    MEnvelopeGraphMenu(const MGraphEditor& host, std::shared_ptr<MEditedEnvelope> edited, MPointIndices targets,
        std::optional<MPointD> insertion);

    // Shows the menu modally at the mouse.
    void ExecuteMenu(MControl& owner);

private:
    using Point = MEnvelope::Point;

    void CreateOptions(const MGraphEditor& host);
    void CreateCommands(std::optional<MPointD> insertion);
    void CreateCurvatureGroup();
    void CreateSmoothingGroup();

    MCheckBox& AddSwitch(MLayout& row, const char* name, const char* text, const char* info, std::function<bool()> isOn,
        std::function<void(MEnvelope&, bool on)> set);
    void AddFlagSwitch(MLayout& row, const char* name, const char* text, const char* info, Point::Flag flag);
    void AddSnapSwitch(
        MLayout& row, const char* name, const char* text, std::int8_t MEnvelope::*snap, int MEnvelope::*units);
    MButton& AddCommand(
        MLayout& row, const char* name, const char* text, const char* info, MStdIcon icon, std::function<void()> run);

    void FollowCurve();
    MString GetTitle() const;
    const Point* FindFreeTarget() const; // the first that is not locked
    Point GetFirstTarget() const;
    void Change(const std::function<void(MEnvelope&)>& edit);
    void ChangeTargets(const std::function<void(Point&)>& edit);
    void OnUnits(int MEnvelope::*units);
    void OnStepSequencer();

    const std::shared_ptr<MEditedEnvelope> edited;
    const MGraphAxis valueAxis; // of the host
    MPointIndices targets;
    const bool isForAllPoints;
};
