#pragma once

#include "gui/values/MFormPanel.h"
#include "values/MLive.h"

// Fills a panel with the controls for the settings of a live record, from top to bottom. It is needed only while the
// window is built. MFormPanel has what needs no record, and takes the values of other records.
//
//     MForm general(*this, band, "General", generalHelp);
//     general.AddCommand("Invert gain", invertHelp, [=] { band.Change(InvertGain); });
//     general.Add(BandSettings::frequency);
//     EnableIf(general.Add(BandSettings::gain), [=] { return HasGain(*band); });
//     general.AddRow<MSelector>(BandSettings::channels);
template <typename Record>
class MForm : public MFormPanel {
public:
    using Setting = MSettingOf<Record>;

    // Adds a new panel with a caption below what the parent has. The texts are translated here.
    MForm(MControl& parent, MLive<Record> record, const char* caption, const char* help = "")
        : MFormPanel(parent, caption, help)
        , record(std::move(record))
    {
    }
    // Fills an existing panel or window.
    MForm(MControl& filled, MLive<Record> record)
        : MFormPanel(filled)
        , record(std::move(record))
    {
    }

    using MFormPanel::Add, MFormPanel::AddRow, MFormPanel::AddCheckBox, MFormPanel::AddSwitch,
        MFormPanel::AddEnableSwitch;

    MControlValue& Add(const Setting& setting) { return Add(record[setting]); }
    template <typename Control>
    Control& AddRow(const Setting& setting)
    {
        return AddRow<Control>(record[setting]);
    }
    MCheckBox& AddCheckBox(const Setting& setting) { return AddCheckBox(record[setting]); }
    MCaptionButton& AddSwitch(const Setting& setting) { return AddSwitch(record[setting]); }
    MCaptionButton& AddEnableSwitch(const Setting& setting) { return AddEnableSwitch(record[setting]); }

    const MLive<Record> record;
};
