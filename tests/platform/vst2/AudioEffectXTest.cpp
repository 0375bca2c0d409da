#include "platform/vst2/AudioEffectX.h"
#include "tests/support/RecordLayout.h"

#include <cstring>
#include <gtest/gtest.h>
#include <vector>

using namespace Vst2;

// A host reads these records as raw memory, so a moved field would be misread without any error.
// The numbers hold for pointers of 8 bytes: the 4-byte magic is followed by 4 bytes of padding,
// which puts dispatcher at 8.
TEST(Vst2Records, LieWhereHostsReadThem)
{
    EXPECT_FIELD_AT(AEffect, magic, 0);
    EXPECT_FIELD_AT(AEffect, dispatcher, 8);
    EXPECT_FIELD_AT(AEffect, process, 16);
    EXPECT_FIELD_AT(AEffect, setParameter, 24);
    EXPECT_FIELD_AT(AEffect, getParameter, 32);
    EXPECT_FIELD_AT(AEffect, numPrograms, 40);
    EXPECT_FIELD_AT(AEffect, numParams, 44);
    EXPECT_FIELD_AT(AEffect, numInputs, 48);
    EXPECT_FIELD_AT(AEffect, numOutputs, 52);
    EXPECT_FIELD_AT(AEffect, flags, 56);
    EXPECT_FIELD_AT(AEffect, resvd1, 64);
    EXPECT_FIELD_AT(AEffect, resvd2, 72);
    EXPECT_FIELD_AT(AEffect, initialDelay, 80);
    EXPECT_FIELD_AT(AEffect, ioRatio, 92);
    EXPECT_FIELD_AT(AEffect, object, 96);
    EXPECT_FIELD_AT(AEffect, uniqueID, 112);
    EXPECT_FIELD_AT(AEffect, version, 116);
    EXPECT_FIELD_AT(AEffect, processReplacing, 120);
    EXPECT_FIELD_AT(AEffect, processDoubleReplacing, 128);
    EXPECT_FIELD_AT(VstTimeInfo, ppqPos, 24);
    EXPECT_FIELD_AT(VstTimeInfo, tempo, 32);
    EXPECT_FIELD_AT(VstTimeInfo, barStartPos, 40);
    EXPECT_FIELD_AT(VstTimeInfo, cycleEndPos, 56);
    EXPECT_FIELD_AT(VstTimeInfo, timeSigNumerator, 64);
    EXPECT_FIELD_AT(VstTimeInfo, flags, 84);
    EXPECT_FIELD_AT(VstMidiEvent, deltaFrames, 8);
    EXPECT_FIELD_AT(VstMidiEvent, midiData, 24);
    EXPECT_FIELD_AT(VstMidiEvent, noteOffVelocity, 29);
    EXPECT_FIELD_AT(VstPinProperties, flags, 64);
    EXPECT_FIELD_AT(VstPinProperties, arrangementType, 68);
    EXPECT_FIELD_AT(VstPinProperties, shortLabel, 72);
    EXPECT_FIELD_AT(ERect, bottom, 4);
}

namespace {

// Opens only for a window that is not null and accepts a single key. onKeyUp is left to the base
// class, whose answer is tested as well.
class Editor : public AEffEditor {
public:
    ERect getRect() override { return { 0, 0, 200, 300 }; }
    bool open(void* hostWindow) override { return hostWindow != nullptr; }
    void close() override { }
    // Both parts of the key are compared, so a mix-up of character and virtual key on the way here
    // would show.
    bool onKeyDown(const VstKeyCode& key) override { return key.character == 'a' && key.virt == VKEY_TAB; }
};

// Two parameters with texts that are too long for any host, and a record of what the host asked for.
class Subject : public AudioEffectX {
public:
    explicit Subject(audioMasterCallback host)
        : AudioEffectX(host, 2)
    {
        effect.numInputs = effect.numOutputs = 2;
    }
    // The count is static because it is read after the object is gone.
    ~Subject() override { ++ended; }

    void process(float**, float**, std::int32_t) override { calls.push_back("process"); }
    void processReplacing(float**, float**, std::int32_t) override { calls.push_back("processReplacing"); }
    // Indexes the array directly, so the base class must let through only 0 and 1.
    void setParameter(std::int32_t index, float value) override { values[index] = value; }
    float getParameter(std::int32_t index) override { return values[index]; }
    void getParameterName(std::int32_t, ParameterText& text) override { text = std::string(300, 'n'); }
    // The comma first assigns the text, which FixedText cuts to its size, and then returns true.
    bool getEffectName(FixedText<char, 32>& text) override { return (text = std::string(300, 'e'), true); }
    bool getInputProperties(std::int32_t, VstPinProperties& pin) override { return (pin = {}, true); }

    using AudioEffectX::ioChanged, AudioEffectX::sampleRate, AudioEffectX::setEditor,
        AudioEffectX::setParameterAutomated;

    float values[2] = { 0.25f, 0.5f };
    std::vector<std::string> calls;
    static inline int ended = 0;
};

// Shared by all tests of this program part, so a test that compares it has to clear it first.
std::vector<std::pair<std::int32_t, std::int32_t>> hostCalls;

// Answers 0 to every request, which the effect takes as a refusal, and notes opcode and index in
// order.
std::intptr_t Host(AEffect* effect, std::int32_t opcode, std::int32_t index, std::intptr_t, void*, float)
{
    EXPECT_EQ(effect->magic, effectMagic);
    hostCalls.emplace_back(opcode, index);
    return 0;
}

struct Vst2Effect : testing::Test {
    std::intptr_t Ask(
        std::int32_t opcode, std::int32_t index = 0, std::intptr_t value = 0, void* data = nullptr, float opt = 0)
    {
        return effect->dispatcher(effect, opcode, index, value, data, opt);
    }

    // Must stay declared before effect, whose initializer uses it. The object is not deleted here:
    // effClose does that in the destructor, so a test must not send effClose itself.
    Subject* subject = new Subject(Host);
    AEffect* effect = subject->getAeffect();

    ~Vst2Effect() override
    {
        const int before = Subject::ended;
        EXPECT_EQ(Ask(effClose), 1);
        EXPECT_EQ(Subject::ended, before + 1) << "closing must end the instance";
    }
};

} // namespace

TEST_F(Vst2Effect, CutsTextsToTheHostsBuffers)
{
    struct Case {
        std::int32_t opcode;
        std::size_t longest;
    };
    for (const Case& c : { Case{ effGetParamName, 24 }, Case{ effGetEffectName, 31 } }) {
        std::string buffer(400, '#');
        Ask(c.opcode, 0, 0, buffer.data());
        // The text ends at c.longest with its zero. For 31 letters that is place 31, and place 32
        // must still hold the filling.
        EXPECT_EQ(std::string(buffer.c_str()).size(), c.longest);
        EXPECT_EQ(buffer[c.longest + 1], '#') << "wrote behind the end";
    }
}

TEST_F(Vst2Effect, AnswersSenselessCalls)
{
    char text[64] = "old";
    // Just below the range, just past the two parameters, and the largest 32-bit number.
    for (const std::int32_t index : { -1, 2, 0x7FFFFFFF }) {
        effect->setParameter(effect, index, 1);
        EXPECT_EQ(effect->getParameter(effect, index), 0);
        EXPECT_EQ(Ask(effCanBeAutomated, index), 0);
        EXPECT_EQ(Ask(effGetInputProperties, index, 0, text), 0);
        EXPECT_STREQ(text, "old") << "a refused question must leave the host's record alone";
        Ask(effGetParamName, index, 0, text);
        EXPECT_STREQ(text, "");
        // The refused name question emptied the text, so it is set again for the next index.
        strcpy(text, "old");
    }
    EXPECT_EQ(subject->values[1], 0.5f);

    // Neither an empty nor a negative number of frames may reach the effect, since there are no
    // buffers to work on.
    effect->processReplacing(effect, nullptr, nullptr, 0);
    effect->process(effect, nullptr, nullptr, -5);
    EXPECT_TRUE(subject->calls.empty());

    // Starts behind opcode 1, effClose, which would end the instance that the rest of the test and
    // the fixture still use.
    for (std::int32_t opcode = 2; opcode < 100; ++opcode)
        Ask(opcode, -1, 0, nullptr);
    EXPECT_EQ(Ask(0x7FFFFFFF), 0);
    EXPECT_EQ(Ask(effSetChunk, 0, -1, text), 0);
}

TEST_F(Vst2Effect, GivesTheStockAnswers)
{
    struct Case {
        std::int32_t opcode;
        std::intptr_t answer;
    };
    // Each question carries 77 as its value, and opcode 73 is expected to hand it back.
    for (const Case& c : { Case{ 22, 0x4E764566 }, Case{ 26, 1 }, Case{ 31, 1 }, Case{ 35, 0 }, Case{ 56, 0 },
             Case{ 58, 2400 }, Case{ 63, -1 }, Case{ 73, 77 }, Case{ 13, 0 }, Case{ 14, 0 } })
        EXPECT_EQ(Ask(c.opcode, 0, 77), c.answer) << "opcode " << c.opcode;

    // Hosts that use the old joint call send no other one.
    EXPECT_EQ(Ask(effSetBlockSizeAndSampleRate, 0, 64, nullptr, 96000), 1);
    EXPECT_EQ(subject->sampleRate, 96000);
}

TEST_F(Vst2Effect, TellsTheHostAboutEdits)
{
    // Drops calls left from earlier tests or from creating this effect, so that the comparison
    // below sees just the two made here.
    hostCalls.clear();
    subject->setParameterAutomated(1, 0.75f);
    EXPECT_EQ(subject->values[1], 0.75f);
    // False because Host answered 0.
    EXPECT_FALSE(subject->ioChanged());
    EXPECT_EQ(hostCalls, (decltype(hostCalls){ { audioMasterAutomate, 1 }, { audioMasterIOChanged, 0 } }));
}

TEST_F(Vst2Effect, LeadsEditorCallsToTheEditor)
{
    subject->setEditor(std::make_unique<Editor>());
    EXPECT_TRUE(effect->flags & effFlagsHasEditor);

    ERect* rect = nullptr;
    // The host passes the address of its pointer and gets it set to a record it does not own.
    EXPECT_EQ(Ask(effEditGetRect, 0, 0, &rect), 1);
    ASSERT_TRUE(rect);
    EXPECT_EQ(rect->right, 300);
    // The fixture serves as a window only because the editor asks for nothing but a pointer that
    // is not null.
    EXPECT_EQ(Ask(effEditOpen, 0, 0, this), 1);
    // The character comes as the index and the virtual key as the value.
    EXPECT_EQ(Ask(effEditKeyDown, 'a', VKEY_TAB), 1);
    EXPECT_EQ(Ask(effEditKeyUp, 'a', VKEY_TAB), 0);
}
