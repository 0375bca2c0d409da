/*
 * Pins down the binary interface that a VST3 host relies on: field offsets in records, the bytes
 * of interface identifiers, and the order of functions in virtual tables. The host is built
 * separately and uses only these positions, so a change here can still compile and yet break every
 * call. The table checks go through two helpers that turn member function pointers into positions.
 * The numbers assume 64-bit pointers.
 */
#include "platform/vst3/CPluginFactory.h"
#include "platform/vst3/IAudioProcessor.h"
#include "platform/vst3/IBStream.h"
#include "platform/vst3/IComponent.h"
#include "platform/vst3/IComponentHandler.h"
#include "platform/vst3/IConnectionPoint.h"
#include "platform/vst3/IEditController.h"
#include "platform/vst3/IMidiMapping.h"
#include "platform/vst3/IPlugView.h"
#include "tests/support/RecordLayout.h"

#include <cstdio>
#include <cstring>
#include <gtest/gtest.h>

using namespace Steinberg;
using namespace Steinberg::Vst;

TEST(Vst3Layout, RecordsLieWhereHostsReadThem)
{
    // Each offset is the sum of what lies before: 64 bytes of vendor, then 256 of url up to 320,
    // then 128 of email up to 448.
    EXPECT_FIELD_AT(PFactoryInfo, url, 64);
    EXPECT_FIELD_AT(PFactoryInfo, email, 320);
    EXPECT_FIELD_AT(PFactoryInfo, flags, 448);
    EXPECT_FIELD_AT(PClassInfo, category, 20);
    EXPECT_FIELD_AT(PClassInfo, name, 52);
    EXPECT_FIELD_AT(PClassInfo2, classFlags, 116);
    EXPECT_FIELD_AT(PClassInfo2, subCategories, 120);
    EXPECT_FIELD_AT(PClassInfo2, vendor, 248);
    EXPECT_FIELD_AT(PClassInfo2, version, 312);
    EXPECT_FIELD_AT(PClassInfo2, sdkVersion, 376);
    // The wide record has names in 16-bit characters: 64 of them take 128 bytes, which moves
    // classFlags from 116 in PClassInfo2 to 52 + 128 = 180.
    EXPECT_FIELD_AT(PClassInfoW, classFlags, 180);
    EXPECT_FIELD_AT(PClassInfoW, subCategories, 184);
    EXPECT_FIELD_AT(PClassInfoW, vendor, 312);
    EXPECT_FIELD_AT(PClassInfoW, version, 440);
    EXPECT_FIELD_AT(PClassInfoW, sdkVersion, 568);
    EXPECT_FIELD_AT(BusInfo, channelCount, 8);
    EXPECT_FIELD_AT(BusInfo, name, 12);
    EXPECT_FIELD_AT(BusInfo, busType, 268);
    EXPECT_FIELD_AT(BusInfo, flags, 272);
    // Three texts of 128 two-byte characters follow the 4-byte id: 4 + 3 * 256 = 772, where
    // stepCount starts.
    EXPECT_FIELD_AT(ParameterInfo, title, 4);
    EXPECT_FIELD_AT(ParameterInfo, units, 516);
    EXPECT_FIELD_AT(ParameterInfo, stepCount, 772);
    EXPECT_FIELD_AT(ParameterInfo, defaultNormalizedValue, 776);
    EXPECT_FIELD_AT(ParameterInfo, unitId, 784);
    EXPECT_FIELD_AT(ParameterInfo, flags, 788);
    // Three 4-byte fields end at 12, and the double is aligned to 8 bytes, so it starts at 16.
    EXPECT_FIELD_AT(ProcessSetup, sampleRate, 16);
    EXPECT_FIELD_AT(AudioBusBuffers, silenceFlags, 8);
    EXPECT_FIELD_AT(AudioBusBuffers, channelBuffers32, 16);
    EXPECT_FIELD_AT(ProcessData, numSamples, 8);
    EXPECT_FIELD_AT(ProcessData, numOutputs, 16);
    EXPECT_FIELD_AT(ProcessData, inputs, 24);
    EXPECT_FIELD_AT(ProcessData, inputParameterChanges, 40);
    EXPECT_FIELD_AT(ProcessData, inputEvents, 56);
    EXPECT_FIELD_AT(ProcessData, processContext, 72);
    EXPECT_FIELD_AT(ProcessContext, sampleRate, 8);
    EXPECT_FIELD_AT(ProcessContext, projectTimeMusic, 40);
    EXPECT_FIELD_AT(ProcessContext, barPositionMusic, 48);
    EXPECT_FIELD_AT(ProcessContext, tempo, 72);
    EXPECT_FIELD_AT(ProcessContext, timeSigNumerator, 80);
    EXPECT_FIELD_AT(ProcessContext, samplesToNextClock, 104);
    EXPECT_FIELD_AT(Event, ppqPosition, 8);
    EXPECT_FIELD_AT(Event, type, 18);
    // The kinds of event share the memory from 24 on but order it differently. Velocity is at 32
    // in a note on, behind tuning, and at 28 in a note off, ahead of it, so reading the wrong kind
    // gives wrong numbers.
    EXPECT_FIELD_AT(Event, noteOn.pitch, 26);
    EXPECT_FIELD_AT(Event, noteOn.velocity, 32);
    EXPECT_FIELD_AT(Event, noteOn.noteId, 40);
    EXPECT_FIELD_AT(Event, noteOff.velocity, 28);
    EXPECT_FIELD_AT(Event, noteOff.noteId, 32);
    EXPECT_FIELD_AT(Event, noteOff.tuning, 36);
    EXPECT_FIELD_AT(Event, data.size, 24);
    EXPECT_FIELD_AT(Event, data.bytes, 32);
}

// Compares identifiers as they lie in memory, so the order of the bytes is checked along with
// their values. A host asks for an interface by these 16 bytes, and one wrong byte means it is not
// found.
TEST(Vst3Layout, IdentifiersHaveTheirBytes)
{
    struct Case {
        Uid id;
        const char* bytes;
    };
    for (const Case& c : {
             Case{ FUnknown::iid, "00 00 00 00 00 00 00 00 C0 00 00 00 00 00 00 46" },
             Case{ IPluginFactory::iid, "1C 81 4D 7A 11 52 1F 4A AE D9 D2 EE 0B 43 BF 9F" },
             Case{ IPluginFactory2::iid, "50 B6 07 00 4B F2 0B 4C A4 64 ED B9 F0 0B 2A BB" },
             Case{ IPluginFactory3::iid, "AB A2 55 45 23 C1 57 4E 9B 12 29 10 36 87 89 31" },
             Case{ IPluginBase::iid, "DB 8D 88 22 6E 15 AE 45 83 58 B3 48 08 19 06 25" },
             Case{ IComponent::iid, "31 FF 31 E8 D5 F2 01 43 92 8E BB EE 25 69 78 02" },
             Case{ IAudioProcessor::iid, "99 3F 04 42 DA B7 3C 45 A5 69 E7 9D 9A AE C3 3D" },
             Case{ IEditController::iid, "E3 BB D7 DC 42 77 8D 44 A8 74 AA CC 97 9C 75 9E" },
             Case{ IMidiMapping::iid, "F7 F9 0F DF B7 49 69 46 B6 3A B7 32 7A DB F5 E5" },
             Case{ IConnectionPoint::iid, "6F 15 A4 70 6E 6E 26 40 98 91 48 BF AA 60 D8 D1" },
             Case{ IPlugView::iid, "07 25 C3 5B 60 D0 EA 49 A6 15 1B 52 2B 75 5B 29" },
             Case{ IComponentHandler::iid, "A3 BE A0 93 D0 0B DB 45 8E 89 0B 0C C1 E4 6A C6" },
             Case{ IPlugFrame::iid, "01 AF 7F 36 A9 AF 93 46 8D 4D A2 A0 ED 08 82 A3" },
             Case{ IBStream::iid, "A2 6E BF C3 99 30 52 47 9B 6B F9 90 1E E3 3E 9B" },
             Case{ IParameterChanges::iid, "63 96 77 A4 B6 0B 56 4A B4 43 84 A8 46 6F EB 9D" },
             Case{ IParamValueQueue::iid, "18 3A 26 01 07 ED 6F 4F 98 C9 D3 56 46 86 F9 BA" },
             Case{ IEventList::iid, "14 42 2C 3A 63 34 FE 49 B2 C4 F3 97 B9 69 5A 44" },
         }) {
        std::string bytes;
        for (const int byte : c.id.bytes) {
            // Two digits, a space and the closing zero fill the four characters exactly.
            char text[4];
            std::snprintf(text, sizeof text, "%02X ", byte);
            bytes += text;
        }
        // Takes off the space behind the last byte, which the expected text does not have.
        bytes.pop_back();
        EXPECT_EQ(bytes, c.bytes);
    }
}

// The pointer to a virtual function holds its place in the table.
template <typename Function>
static std::ptrdiff_t Entry(Function function)
{
    // Relies on the Itanium C++ ABI as used on x86-64, where a pointer to a virtual function holds
    // 1 plus the byte offset in the table. With entries of 8 bytes, the third function is stored
    // as 17, and (17 - 1) / 8 = 2.
    std::ptrdiff_t place;
    // Copies only the first 8 bytes. The rest of the member pointer is an adjustment of the
    // object's address, not part of the place.
    std::memcpy(&place, &function, sizeof place);
    return (place - 1) / 8;
}

// Expects the functions to lie one after another in the table, the first of them at entry. They
// have to be passed in table order without gaps.
template <typename... Functions>
static void ExpectTable(const char* name, std::ptrdiff_t entry, Functions... functions)
{
    // A braced list is evaluated from left to right, and EXPECT_EQ evaluates its arguments once,
    // so entry moves on by exactly one per function.
    for (const std::ptrdiff_t place : { Entry(functions)... })
        EXPECT_EQ(place, entry++) << name;
}

TEST(Vst3Layout, TablesHaveTheirOrder)
{
    {
        using I = FUnknown;
        // These three come first in every COM-style interface, which is why the tables below start
        // at 3.
        ExpectTable("FUnknown", 0, &I::queryInterface, &I::addRef, &I::release);
    }
    {
        using I = IPluginFactory3;
        // The inherited factories keep their places and each newer one adds at the end:
        // createInstance is at 6, getClassInfo2 at 7 and setHostContext at 9.
        ExpectTable("IPluginFactory3", 3, &I::getFactoryInfo, &I::countClasses, &I::getClassInfo, &I::createInstance,
            &I::getClassInfo2, &I::getClassInfoUnicode, &I::setHostContext);
    }
    {
        using I = IComponent;
        // The first two belong to IPluginBase, so the interface's own functions start at 5 with
        // getControllerClassId.
        ExpectTable("IComponent", 3, &I::initialize, &I::terminate, &I::getControllerClassId, &I::setIoMode,
            &I::getBusCount, &I::getBusInfo, &I::getRoutingInfo, &I::activateBus, &I::setActive, &I::setState,
            &I::getState);
    }
    {
        using I = IAudioProcessor;
        ExpectTable("IAudioProcessor", 3, &I::setBusArrangements, &I::getBusArrangement, &I::canProcessSampleSize,
            &I::getLatencySamples, &I::setupProcessing, &I::setProcessing, &I::process, &I::getTailSamples);
    }
    {
        using I = IEditController;
        // setState is at 6 here but at 12 in IComponent, so a pointer to one interface cannot
        // serve as the other although the names agree.
        ExpectTable("IEditController", 3, &I::initialize, &I::terminate, &I::setComponentState, &I::setState,
            &I::getState, &I::getParameterCount, &I::getParameterInfo, &I::getParamStringByValue,
            &I::getParamValueByString, &I::normalizedParamToPlain, &I::plainParamToNormalized, &I::getParamNormalized,
            &I::setParamNormalized, &I::setComponentHandler, &I::createView);
    }
    {
        using I = IPlugView;
        ExpectTable("IPlugView", 3, &I::isPlatformTypeSupported, &I::attached, &I::removed, &I::onWheel, &I::onKeyDown,
            &I::onKeyUp, &I::getSize, &I::onSize, &I::onFocus, &I::setFrame, &I::canResize, &I::checkSizeConstraint);
    }
    {
        using I = IComponentHandler;
        // beginEdit and endEdit take the same parameter, so swapping them would compile and run,
        // with the host seeing each edit end before it began.
        ExpectTable("IComponentHandler", 3, &I::beginEdit, &I::performEdit, &I::endEdit, &I::restartComponent);
    }
    {
        using I = IBStream;
        // Swapping read and write would likewise go unnoticed by the compiler, as both take a
        // buffer, a size and a count.
        ExpectTable("IBStream", 3, &I::read, &I::write, &I::seek, &I::tell);
    }
    {
        using I = IParameterChanges;
        ExpectTable("IParameterChanges", 3, &I::getParameterCount, &I::getParameterData, &I::addParameterData);
    }
    {
        using I = IParamValueQueue;
        ExpectTable("IParamValueQueue", 3, &I::getParameterId, &I::getPointCount, &I::getPoint, &I::addPoint);
    }
    {
        using I = IEventList;
        // New functions can't be put between these or in front of them without moving the ones
        // behind.
        ExpectTable("IEventList", 3, &I::getEventCount, &I::getEvent, &I::addEvent);
    }
    {
        using I = IConnectionPoint;
        ExpectTable("IConnectionPoint", 3, &I::connect, &I::disconnect, &I::notify);
    }
}
