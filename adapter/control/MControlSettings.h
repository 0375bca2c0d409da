#pragma once

#include "adapter/control/MController.h"
#include "adapter/control/MMultiParameter.h"
#include "adapter/control/MNoteController.h"

class MAudioPluginAutomation;

// The settings of all multiparameters, MIDI controllers and note controllers, as presets hold them. It is plain data,
// so that a load can fill a copy and swap it in.
struct MControlSettings {
    static constexpr int multiParameterCount = 4;
    static constexpr int controllerCount = 32;

    // Store raises for an invalid document, and then leaves the settings partly loaded. The targets are looked up among
    // the parameters of the plugin; a name that none of them has gets the most similar one.
    enum class Scope { All, Controllers };
    void Store(const MXMLDocument& document, const MAudioPluginAutomation& plugin, Scope scope = Scope::All);
    // Like Store, for one multiparameter, as the clipboard holds it.
    static void StoreMultiParameter(
        const MXMLDocument& document, MMultiParameter& multiParameter, const MAudioPluginAutomation& plugin);
    // Call it after parameters were added or removed. It drops the links to those that are gone.
    void ResolveLinks(const MAudioPluginAutomation& plugin);

    // Assigns unused controllers to the multiparameters: the first to multiparameter 1, and the following ones, from
    // MIDI controller 21 on, to the multiparameters that have names. They stay disabled.
    void SetDefaultMultiParameterControllers(const MAudioPluginAutomation& plugin);
    // Enables the controller that has this target, or else gives it to one that has none. Returns its index; raises
    // when every controller has another target.
    int AttachController(const MParameterTarget& target);

    std::array<MMultiParameter, multiParameterCount> multiParameters;
    std::array<MController, controllerCount> controllers;
    std::array<MNoteController, controllerCount> noteControllers;

private:
    void FindTargets(const MAudioPluginAutomation& plugin);
};
