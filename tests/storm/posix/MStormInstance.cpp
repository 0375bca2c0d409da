/*
 * Plays the host of one plugin and checks the plugin's side of the bargain. The GUI calls open,
 * disturb and replace it, PlayBlock feeds it sound and events, and SaveOrLoad exchanges its state.
 * Each of these three groups has its own dice, because they may run on different threads. Replace
 * holds the locks of both other groups while it exchanges the plugin, and openEdits has a mutex of
 * its own, since edits begin and end through callbacks.
 */
#include "tests/storm/posix/MStormInstance.h"

#include "adapter/MCorvaneAudioEffectPlugin.h"
#include "core/text/UTF8.h"
#include "editors/plugin/MEditor.h"
#include "io/MMemoryStream.h"
#include "io/xml/MXMLParser.h"
#include "io/xml/MXMLWriter.h"
#include "tests/support/AllocationCounter.h"
#include "tests/support/SpoilDocument.h"

#include <gtest/gtest.h>

namespace {

MXMLElement ParseState(const MData& bytes)
{
    MMemoryStream stream(bytes);
    MXMLElement document;
    MXMLParser::ParseZLibOrPlain(document, stream);
    return document;
}

MData WriteState(const MXMLElement& document)
{
    MMemoryStream stream;
    MXMLWriter::Write(document, stream, MXMLWriter::Form::Compact);
    return stream.GetData();
}

// Empty when there is none.
std::string FindDifference(const MXMLElement& first, const MXMLElement& second)
{
    const std::string name = ToUTF8(first.GetName());
    // The attributes of both elements are walked, since either may have one that the other lacks.
    // A difference further down comes back with its path, such as "a/b.c: 1 became 2".
    for (const MXMLElement* element : { &first, &second })
        for (const MAttribute& attribute : element->GetAttributes())
            if (const MString a = first.GetAttribute(attribute.name), b = second.GetAttribute(attribute.name); a != b)
                return name + "." + ToUTF8(attribute.name + ": " + a + " became " + b);
    if (first.GetSubItemCount() != second.GetSubItemCount() || first.GetText() != second.GetText())
        return name + " has other contents";
    for (int i = 0; i < first.GetSubItemCount(); ++i)
        if (const std::string found = FindDifference(first.GetSubItem(i), second.GetSubItem(i)); !found.empty())
            return name + "/" + found;
    return {};
}

} // namespace

MStormInstance::MStormInstance(MMemoryDesktop& desktop, MPoint corner, unsigned seed)
    : frame(desktop.GetSystem().AddForeignWindow("Host", MRect::At(corner, { 100, 100 })))
    , windowDice(seed)
    , soundDice(seed + 1)
    , stateDice(seed + 2)
{
    // BringBack opens the editor of the hosted plugin, so Replace has to create that first.
    Replace();
    BringBack();
}

void MStormInstance::Replace()
{
    // Locking both at once can't deadlock, and waits for a block or a state call that is under
    // way.
    const std::scoped_lock both(stateCalls, sound);
    if (hosted)
        states.push_back(hosted->SaveState());
    // The plugin may still end its edits while it goes.
    delete hosted.get();
    // The pointer stays set while the plugin is destroyed, because SendAutomation and EndGesture
    // go through it. Releasing it afterwards prevents a second deletion.
    std::ignore = hosted.release();
    EXPECT_FALSE(HasOpenEdits()) << "after the plugin's removal";

    hosted = std::make_unique<MHostedPlugin>("Storm");
    (*hosted)->hostAdapter = this;
    (*hosted)->StoreSampleRate(48000);
    (*hosted)->InitProcessing();
    // Two times out of three the new plugin goes on from the latest state, otherwise it starts
    // with its defaults.
    if (!states.empty() && !windowDice.OneIn(3))
        hosted->LoadState(states.back());
}

// ---- The GUI thread

void MStormInstance::Disturb()
{
    // Of seven equally likely numbers, two close the editor, and one each hides the frame,
    // activates it, resizes, recreates the editor or replaces the plugin.
    switch (windowDice.Below(7)) {
    case 0:
    case 1:
        return CloseEditor();
    case 2:
        return frame.Hide();
    case 3:
        return frame.Activate();
    case 4:
        hosted->editor.SetSize({ windowDice.Below(950), windowDice.Below(950) });
        // The frame follows the size that the editor reports, which need not be the one drawn.
        ChangeEditorSize(hosted->editor.GetSize());
        return;
    case 5:
        if (MEditorWindow* window = MEditor::FindWindowOf(*hosted->operator->()))
            window->RecreateEditor();
        return;
    default:
        return Replace();
    }
}

void MStormInstance::BringBack()
{
    if (!frame.IsVisible())
        frame.Show();
    if (!(*hosted)->editor.IsOpen() && hosted->editor.Open(frame.GetSystemHandle()))
        ChangeEditorSize(hosted->editor.GetSize());
}

void MStormInstance::CloseEditor()
{
    hosted->editor.Close();
    EXPECT_FALSE(HasOpenEdits()) << "after the editor has closed";
}

bool MStormInstance::ChangeEditorSize(MSize size)
{
    frame.SetSize(size);
    return true;
}

void MStormInstance::SendAutomation(int index, double value)
{
    EXPECT_TRUE(value >= 0 && value <= 1) << value << " for parameter " << index;
    // A begin must find the parameter closed and an end must find it open, which the exchanged old
    // value tells. The index has to be below 1024, the length of the array.
    const auto begin = [=, this] {
        const std::scoped_lock held(editsMutex);
        EXPECT_FALSE(std::exchange(openEdits[index], true)) << "a second begin for parameter " << index;
    };
    const auto end = [=, this] {
        const std::scoped_lock held(editsMutex);
        EXPECT_TRUE(std::exchange(openEdits[index], false)) << "an end without a begin for parameter " << index;
    };
    // The mutex is taken inside the callbacks and not around this call, as it can't be locked
    // twice by one thread.
    hosted->SendEdit(index, value, { .begin = begin, .perform = [] {}, .end = end });
}

bool MStormInstance::HasOpenEdits()
{
    const std::scoped_lock held(editsMutex);
    return openEdits != decltype(openEdits){};
}

void MStormInstance::ExpectNoListening()
{
    auto& plugin = dynamic_cast<MCorvaneAudioEffectPlugin&>(*hosted->operator->());
    const BandListening left = dynamic_cast<ValtrixAudioEffectPlugin&>(plugin.GetEffect()).GetEqualizer()->listening;
    EXPECT_EQ(left.soloBand, -1);
    EXPECT_EQ(left.monitoredBand, -1);
    EXPECT_EQ(left.meteredBand, -1);
    EXPECT_FALSE(left.isAtPosition);
}

void MStormInstance::ExpectStateToSurviveReloading()
{
    // No other thread can load a state in the meantime. The sound may go on, since the plugin is
    // saved just once and the comparison is with a second plugin.
    const std::scoped_lock noOther(stateCalls);
    const MData saved = hosted->SaveState();
    MHostedPlugin other("Storm");
    // Once surround is switched off in the preferences, new instances can't take that channel mode.
    if (other->channelsPerBus < (*hosted)->channelsPerBus)
        return;
    other.LoadState(saved);
    EXPECT_EQ(FindDifference(ParseState(saved), ParseState(other.SaveState())), "");
}

// ---- The other threads

void MStormInstance::PlayBlock()
{
    std::array<float, 256> in, left, right;
    // A block has 1 to 256 samples. The rest of the output arrays stays unset, so only the first
    // count samples are checked below.
    const int count = 1 + soundDice.Below(in.size());
    // The reference keeps the algorithm from copying the music, which would start each block at
    // the same place.
    std::generate_n(in.begin(), count, std::ref(music));
    const float* inputs[2 * busStride] = {};
    // The first two channels of both buses share one signal, and all other channels remain null.
    inputs[0] = inputs[1] = inputs[busStride] = inputs[busStride + 1] = in.data();
    float* const outputs[2 * busStride] = { left.data(), right.data() };

    const std::scoped_lock running(sound);
    // Sending the events lies between the two counts, so automation and MIDI must do without
    // allocations too.
    const long allocations = CountAllocations();
    SendEvents();
    hosted->Deliver();
    hosted->ProcessAudio(inputs, outputs, count, true);
    hosted->parameters.TakeChangedValues();
    EXPECT_EQ(CountAllocations(), allocations) << "the audio thread has taken or released memory";
    EXPECT_TRUE(std::all_of(left.begin(), left.begin() + count, [](float sample) { return std::isfinite(sample); }));
}

// Among the parameters are those that step through the presets, and a program selects a snapshot.
void MStormInstance::SendEvents()
{
    MDice& dice = soundDice;
    if (dice.OneIn(6))
        hosted->parameters.Set(dice.Below(hosted->parameters.GetCount()), dice.Fraction());
    if (dice.OneIn(6)) {
        // Note off, note on, control change and pitch bend; control change is listed twice to come
        // up twice as often. Adding 0 or 1 picks the channel, so 0xB1 is a control change on the
        // second one.
        constexpr int kinds[] = { 0x80, 0x90, 0xB0, 0xB0, 0xE0 };
        const auto status = static_cast<std::uint8_t>((dice.OneIn(40) ? 0xC0 : dice.Pick(kinds)) + dice.Below(2));
        const auto number = static_cast<std::uint8_t>(dice.Below(8)),
                   value = static_cast<std::uint8_t>(dice.Below(128));
        hosted->midi.Send(MHostMIDI::Message{ 0, { status, number, value } });
    }
}

void MStormInstance::SaveOrLoad()
{
    constexpr std::size_t maximalStates = 8;
    MDice& dice = stateDice;
    const std::scoped_lock alone(stateCalls);
    // Without a state there is nothing to pick from, so the first call saves. After that, half of
    // the calls save, a third load and a sixth load a spoilt state.
    if (states.empty() || dice.OneIn(2)) {
        states.push_back(hosted->SaveState());
    } else if (!dice.OneIn(3)) {
        hosted->LoadState(dice.Pick(states));
    } else {
        MXMLElement hostile = ParseState(dice.Pick(states));
        SpoilDocument(hostile, dice.AnyMagnitude(60), [&](int limit) { return dice.Below(limit); });
        // Only a spoilt state may be refused with an exception. The plain load above has no guard,
        // so an exception there leaves this method.
        MGuard("A hostile state", [&] { hosted->LoadState(WriteState(hostile)); });
    }
    // With nine states the index drawn is 0 to 7, so the newest one, at 8, stays.
    if (states.size() > maximalStates)
        states.erase(states.begin() + dice.Below(maximalStates));
}
