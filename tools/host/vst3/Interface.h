/*
 * Declares by hand the memory layouts and function tables through which host and plugin meet, so
 * that Reference can call a plugin's tables and HostObject can offer the host's own. Nothing here
 * runs: the order, width and alignment of the fields are the whole contract. The assertions on
 * sizes and offsets stop the build when a layout drifts, and they assume pointers of eight bytes.
 * A table's static id takes no room in it, so it holds nothing but function pointers, the base's
 * first.
 */
#pragma once

#include <array>
#include <cstddef>
#include <cstdint>

// The binary interface of VST 3 on Windows, as a host sees it. An interface pointer points to a pointer to a table of
// functions, each of which takes that interface pointer first; a derived interface continues the table of its base.
namespace host::vst3 {

using Id = std::array<std::uint8_t, 16>;
using Result = std::int32_t;

// Callers compare with this value instead of testing the sign, because resultFalse is positive and
// would pass for success in a test for negative numbers.
constexpr Result resultOk = 0;
constexpr Result resultFalse = 1;
// The literal doesn't fit a signed 32-bit number, so the cast keeps its bits and gives the
// negative value -2147467262.
constexpr Result noInterface = static_cast<Result>(0x80004002);
constexpr Result notImplemented = static_cast<Result>(0x80004001);
constexpr Result invalidArgument = static_cast<Result>(0x80070057);

// These enumerations are unscoped, so that their values convert by themselves to the 32-bit
// arguments of calls such as getBusCount. The price is that short names like input and events are
// visible in the whole namespace.
enum Media : std::int32_t { audio, events };
enum Direction : std::int32_t { input, output };

using Text128 = char16_t[128];

struct FactoryInfo {
    char vendor[64];
    char url[256];
    char email[128];
    std::int32_t flags;
};
static_assert(sizeof(FactoryInfo) == 452);

// The texts have fixed room, terminator included, so a name has at most 63 characters. The fields
// add up without padding: 16 + 4 + 32 + 64 = 116.
struct ClassInfo {
    Id id;
    std::int32_t cardinality;
    char category[32];
    char name[64];
};
static_assert(sizeof(ClassInfo) == 116);

// Inheritance puts the new fields straight after the 116 bytes of the base, which has no padding
// at its end. The identity, category and name thus stay where ClassInfo has them.
struct ClassInfo2 : ClassInfo {
    std::uint32_t classFlags;
    char subCategories[128];
    char vendor[64];
    char version[64];
    char sdkVersion[64];
};
static_assert(sizeof(ClassInfo2) == 440);

// This can't derive from ClassInfo, because the 16-bit name takes 128 bytes instead of 64. The
// class flags therefore start at 180, not at 116 as in ClassInfo2.
struct ClassInfoWide {
    Id id;
    std::int32_t cardinality;
    char category[32];
    char16_t name[64];
    std::uint32_t classFlags;
    char subCategories[128];
    char16_t vendor[64];
    char16_t version[64];
    char16_t sdkVersion[64];
};
static_assert(sizeof(ClassInfoWide) == 696);

struct BusInfo {
    std::int32_t media;
    std::int32_t direction;
    std::int32_t channels;
    Text128 name;
    std::int32_t type;
    std::uint32_t flags;
};
static_assert(sizeof(BusInfo) == 276);

// The identifier and three texts of 256 bytes end at 772, and the step count fills the gap up to
// 776, where the double is aligned without padding. A field added before it would move everything
// behind it.
struct ParameterInfo {
    std::uint32_t id;
    Text128 title;
    Text128 shortTitle;
    Text128 units;
    std::int32_t stepCount;
    // Like the values in the controller's calls for normalized parameters, this lies between 0 and
    // 1, whatever range the plugin displays.
    double initial;
    std::int32_t unitId;
    std::int32_t flags;
};
static_assert(sizeof(ParameterInfo) == 792 && offsetof(ParameterInfo, initial) == 776);

// These are bits to be tested with a mask, not values to compare: a list that can be automated has
// 1 + 8 = 9.
enum ParameterFlag : std::int32_t { canAutomate = 1, isReadOnly = 2, isList = 8, isHidden = 0x10, isBypass = 0x10000 };

// Three 32-bit fields end at 12, so four bytes of padding bring the double to 16 and the whole to
// 24.
struct ProcessSetup {
    std::int32_t mode;
    std::int32_t sampleSize;
    std::int32_t largestBlock;
    double sampleRate;
};
static_assert(sizeof(ProcessSetup) == 24);

struct BusBuffers {
    std::int32_t channels;
    // One bit stands for each channel, the lowest for the first, so a stereo bus with both
    // channels silent has the value 3.
    std::uint64_t silence;
    // This points to an array with one pointer for each channel. The type covers 32-bit samples
    // only; blocks of 64-bit samples would need a cast.
    float** buffers;
};
static_assert(sizeof(BusBuffers) == 24);

// The state holds ContextFlag bits, and those bits tell which of the optional fields count. A
// field whose bit is clear must not be relied on, even if it holds a plausible number.
struct ProcessContext {
    std::uint32_t state;
    double sampleRate;
    std::int64_t samplePosition;
    std::int64_t systemTime;
    std::int64_t continuousPosition;
    double quarters;
    double barStart;
    double cycleStart;
    double cycleEnd;
    double tempo;
    std::int32_t numerator;
    std::int32_t denominator;
    // The chord and the frame rate are kept as plain integers of the right total size, which is
    // enough to hold the later fields in place.
    std::int32_t chord;
    std::int32_t smpteOffset;
    std::uint32_t frameRate[2];
    std::int32_t samplesToNextClock;
};
static_assert(sizeof(ProcessContext) == 112 && offsetof(ProcessContext, tempo) == 72);
static_assert(offsetof(ProcessContext, samplesToNextClock) == 104);

// The values are combined in the state of the context: playing with a valid tempo is 0x2 + 0x400 =
// 0x402.
enum ContextFlag : std::uint32_t {
    playing = 0x2,
    systemTimeValid = 0x100,
    quartersValid = 0x200,
    tempoValid = 0x400,
    barStartValid = 0x800,
    signatureValid = 0x2000,
    continuousPositionValid = 0x20000,
};

// The 16-bit base matters: flags and type together fill the bytes from 16 to 20 of an event. The
// value also tells which member of the event's union may be read.
enum class EventType : std::uint16_t { noteOn = 0, noteOff = 1, data = 2, keyPressure = 3 };

struct NoteOn {
    std::int16_t channel;
    std::int16_t pitch;
    float tuning;
    float velocity;
    std::int32_t length;
    std::int32_t noteId;
};

// The order differs from NoteOn: here the tuning comes last and the velocity directly follows the
// pitch. Code that reads one record as the other would mistake tuning for velocity.
struct NoteOff {
    std::int16_t channel;
    std::int16_t pitch;
    float velocity;
    std::int32_t noteId;
    float tuning;
};

struct KeyPressure {
    std::int16_t channel;
    std::int16_t pitch;
    float pressure;
    std::int32_t noteId;
};

// The bytes stay with whoever made the event. Copying the event copies this pointer, so the bytes
// must remain in place until the last reader is done.
struct DataBytes {
    std::uint32_t size;
    std::uint32_t type;
    const std::uint8_t* bytes;
};

// The type ends at 20, but the pointer in DataBytes aligns the union to 8, so it starts at 24.
// NoteOn, the largest member with 20 bytes, is rounded up to 24, which gives 48 in all.
struct Event {
    std::int32_t bus;
    std::int32_t offset;
    double quarters;
    std::uint16_t flags;
    EventType type;
    union {
        NoteOn noteOn;
        NoteOff noteOff;
        KeyPressure keyPressure;
        DataBytes data;
    };
};
static_assert(sizeof(Event) == 48 && offsetof(Event, noteOn) == 24);

// Five 32-bit fields end at 20, and four bytes of padding bring the first pointer to 24; seven
// pointers then reach 80. The changes and events are untyped interface pointers, so the compiler
// won't notice if two of them are swapped.
struct ProcessData {
    std::int32_t mode;
    std::int32_t sampleSize;
    std::int32_t frames;
    std::int32_t inputCount;
    std::int32_t outputCount;
    BusBuffers* inputs;
    BusBuffers* outputs;
    void* inputChanges;
    void* outputChanges;
    void* inputEvents;
    void* outputEvents;
    ProcessContext* context;
};
static_assert(sizeof(ProcessData) == 80 && offsetof(ProcessData, inputs) == 24);

// Each table here begins with these three entries, which is why Reference can ask and release
// through any interface. The count they keep decides how long a plugin's object lives.
struct UnknownTable {
    static constexpr Id id{ 0, 0, 0, 0, 0, 0, 0, 0, 0xC0, 0, 0, 0, 0, 0, 0, 0x46 };
    Result (*queryInterface)(void* self, const void* id, void** out);
    std::uint32_t (*addReference)(void* self);
    std::uint32_t (*release)(void* self);
};

// Each derived factory table repeats the id under the same name and so hides the base's. Ask
// relies on this to request exactly the interface whose table it will use.
struct FactoryTable : UnknownTable {
    static constexpr Id id{ 0x1C, 0x81, 0x4D, 0x7A, 0x11, 0x52, 0x1F, 0x4A, 0xAE, 0xD9, 0xD2, 0xEE, 0x0B, 0x43, 0xBF,
        0x9F };
    Result (*getFactoryInfo)(void* self, FactoryInfo* out);
    std::int32_t (*countClasses)(void* self);
    Result (*getClassInfo)(void* self, std::int32_t index, ClassInfo* out);
    // Both ids are passed as pointers to 16 raw bytes. The instance arrives with one reference
    // that the caller has to give back.
    Result (*createInstance)(void* self, const void* classId, const void* interfaceId, void** out);
};

struct Factory2Table : FactoryTable {
    static constexpr Id id{ 0x50, 0xB6, 0x07, 0x00, 0x4B, 0xF2, 0x0B, 0x4C, 0xA4, 0x64, 0xED, 0xB9, 0xF0, 0x0B, 0x2A,
        0xBB };
    Result (*getClassInfo2)(void* self, std::int32_t index, ClassInfo2* out);
};

struct Factory3Table : Factory2Table {
    static constexpr Id id{ 0xAB, 0xA2, 0x55, 0x45, 0x23, 0xC1, 0x57, 0x4E, 0x9B, 0x12, 0x29, 0x10, 0x36, 0x87, 0x89,
        0x31 };
    Result (*getClassInfoWide)(void* self, std::int32_t index, ClassInfoWide* out);
    Result (*setHostContext)(void* self, void* context);
};

// There is no id of its own here, so the name finds the one of UnknownTable. Ask must therefore be
// used with a derived table that states its id.
struct PluginBaseTable : UnknownTable {
    Result (*initialize)(void* self, void* context);
    Result (*terminate)(void* self);
};

// With the five inherited entries and nine of its own, the table has 14. The assertion catches a
// missing or extra entry, but not two that changed places.
struct ComponentTable : PluginBaseTable {
    static constexpr Id id{ 0x31, 0xFF, 0x31, 0xE8, 0xD5, 0xF2, 0x01, 0x43, 0x92, 0x8E, 0xBB, 0xEE, 0x25, 0x69, 0x78,
        0x02 };
    Result (*getControllerClassId)(void* self, Id* out);
    Result (*setIoMode)(void* self, std::int32_t mode);
    std::int32_t (*getBusCount)(void* self, std::int32_t media, std::int32_t direction);
    Result (*getBusInfo)(void* self, std::int32_t media, std::int32_t direction, std::int32_t index, BusInfo* out);
    Result (*getRoutingInfo)(void* self, const void* from, void* out);
    Result (*activateBus)(void* self, std::int32_t media, std::int32_t direction, std::int32_t index, std::uint8_t on);
    Result (*setActive)(void* self, std::uint8_t on);
    Result (*setState)(void* self, void* stream);
    Result (*getState)(void* self, void* stream);
};
static_assert(sizeof(ComponentTable) == 14 * sizeof(void*));

struct ProcessorTable : UnknownTable {
    static constexpr Id id{ 0x99, 0x3F, 0x04, 0x42, 0xDA, 0xB7, 0x3C, 0x45, 0xA5, 0x69, 0xE7, 0x9D, 0x9A, 0xAE, 0xC3,
        0x3D };
    // An arrangement is a set of bits, one for each speaker, so plain stereo is 3. The arrays hold
    // one such value for each bus.
    Result (*setBusArrangements)(void* self, const std::uint64_t* inputs, std::int32_t inputCount,
        const std::uint64_t* outputs, std::int32_t outputCount);
    Result (*getBusArrangement)(void* self, std::int32_t direction, std::int32_t index, std::uint64_t* out);
    Result (*canProcessSampleSize)(void* self, std::int32_t size);
    std::uint32_t (*getLatencySamples)(void* self);
    Result (*setupProcessing)(void* self, const ProcessSetup* setup);
    Result (*setProcessing)(void* self, std::uint8_t on);
    Result (*process)(void* self, ProcessData* data);
    std::uint32_t (*getTailSamples)(void* self);
};
static_assert(sizeof(ProcessorTable) == 11 * sizeof(void*));

struct ControllerTable : PluginBaseTable {
    static constexpr Id id{ 0xE3, 0xBB, 0xD7, 0xDC, 0x42, 0x77, 0x8D, 0x44, 0xA8, 0x74, 0xAA, 0xCC, 0x97, 0x9C, 0x75,
        0x9E };
    // This takes the state saved by the component, whereas setState below takes the controller's
    // own. Mixing up the two streams hands the plugin data of another layout.
    Result (*setComponentState)(void* self, void* stream);
    Result (*setState)(void* self, void* stream);
    Result (*getState)(void* self, void* stream);
    std::int32_t (*getParameterCount)(void* self);
    Result (*getParameterInfo)(void* self, std::int32_t index, ParameterInfo* out);
    // No length is passed, so the caller must provide room for a whole Text128.
    Result (*getParamStringByValue)(void* self, std::uint32_t id, double value, char16_t* out);
    Result (*getParamValueByString)(void* self, std::uint32_t id, const char16_t* text, double* out);
    // The calls that return a double have no result code, so they can't report an unknown
    // parameter.
    double (*normalizedParamToPlain)(void* self, std::uint32_t id, double value);
    double (*plainParamToNormalized)(void* self, std::uint32_t id, double value);
    double (*getParamNormalized)(void* self, std::uint32_t id);
    Result (*setParamNormalized)(void* self, std::uint32_t id, double value);
    Result (*setComponentHandler)(void* self, void* handler);
    void* (*createView)(void* self, const char* name);
};
static_assert(sizeof(ControllerTable) == 18 * sizeof(void*));

struct MidiMappingTable : UnknownTable {
    static constexpr Id id{ 0xF7, 0xF9, 0x0F, 0xDF, 0xB7, 0x49, 0x69, 0x46, 0xB6, 0x3A, 0xB7, 0x32, 0x7A, 0xDB, 0xF5,
        0xE5 };
    Result (*getMidiControllerAssignment)(
        void* self, std::int32_t bus, std::int16_t channel, std::int16_t controller, std::uint32_t* out);
};

struct HostApplicationTable : UnknownTable {
    static constexpr Id id{ 0xCC, 0x95, 0xE5, 0x58, 0x2D, 0xDB, 0x69, 0x49, 0x8B, 0x6A, 0xAF, 0x8C, 0x36, 0xA6, 0x64,
        0xE5 };
    Result (*getName)(void* self, char16_t* out);
    Result (*createInstance)(void* self, const void* classId, const void* interfaceId, void** out);
};

struct ComponentHandlerTable : UnknownTable {
    static constexpr Id id{ 0xA3, 0xBE, 0xA0, 0x93, 0xD0, 0x0B, 0xDB, 0x45, 0x8E, 0x89, 0x0B, 0x0C, 0xC1, 0xE4, 0x6A,
        0xC6 };
    Result (*beginEdit)(void* self, std::uint32_t parameter);
    Result (*performEdit)(void* self, std::uint32_t parameter, double value);
    Result (*endEdit)(void* self, std::uint32_t parameter);
    Result (*restartComponent)(void* self, std::int32_t flags);
};

// These are edges, not a size: left 100 and right 500 mean a width of 400.
struct ViewRectangle {
    std::int32_t left;
    std::int32_t top;
    std::int32_t right;
    std::int32_t bottom;
};

// No id is stated, so ViewTable::id would name the base interface. A view is obtained from the
// controller's createView instead.
struct ViewTable : UnknownTable {
    Result (*isPlatformTypeSupported)(void* self, const char* type);
    Result (*attached)(void* self, void* parent, const char* type);
    Result (*removed)(void* self);
    Result (*onWheel)(void* self, float distance);
    Result (*onKeyDown)(void* self, char16_t character, std::int16_t key, std::int16_t modifiers);
    Result (*onKeyUp)(void* self, char16_t character, std::int16_t key, std::int16_t modifiers);
    Result (*getSize)(void* self, ViewRectangle* out);
    Result (*onSize)(void* self, ViewRectangle* size);
    Result (*onFocus)(void* self, std::uint8_t focused);
    Result (*setFrame)(void* self, void* frame);
    Result (*canResize)(void* self);
    Result (*checkSizeConstraint)(void* self, ViewRectangle* size);
};

struct FrameTable : UnknownTable {
    static constexpr Id id{ 0x01, 0xAF, 0x7F, 0x36, 0xA9, 0xAF, 0x93, 0x46, 0x8D, 0x4D, 0xA2, 0xA0, 0xED, 0x08, 0x82,
        0xA3 };
    Result (*resizeView)(void* self, void* view, ViewRectangle* size);
};

struct StreamTable : UnknownTable {
    static constexpr Id id{ 0xA2, 0x6E, 0xBF, 0xC3, 0x99, 0x30, 0x52, 0x47, 0x9B, 0x6B, 0xF9, 0x90, 0x1E, 0xE3, 0x3E,
        0x9B };
    Result (*read)(void* self, void* out, std::int32_t count, std::int32_t* done);
    Result (*write)(void* self, const void* bytes, std::int32_t count, std::int32_t* done);
    Result (*seek)(void* self, std::int64_t offset, std::int32_t mode, std::int64_t* position);
    Result (*tell)(void* self, std::int64_t* position);
};

// The untyped pointers returned here are interface pointers to a ValueQueueTable, and null means
// that there is no such queue.
struct ParameterChangesTable : UnknownTable {
    static constexpr Id id{ 0x63, 0x96, 0x77, 0xA4, 0xB6, 0x0B, 0x56, 0x4A, 0xB4, 0x43, 0x84, 0xA8, 0x46, 0x6F, 0xEB,
        0x9D };
    std::int32_t (*getParameterCount)(void* self);
    void* (*getParameterData)(void* self, std::int32_t index);
    void* (*addParameterData)(void* self, const std::uint32_t* parameter, std::int32_t* index);
};

struct ValueQueueTable : UnknownTable {
    static constexpr Id id{ 0x18, 0x3A, 0x26, 0x01, 0x07, 0xED, 0x6F, 0x4F, 0x98, 0xC9, 0xD3, 0x56, 0x46, 0x86, 0xF9,
        0xBA };
    std::uint32_t (*getParameterId)(void* self);
    std::int32_t (*getPointCount)(void* self);
    Result (*getPoint)(void* self, std::int32_t index, std::int32_t* offset, double* value);
    Result (*addPoint)(void* self, std::int32_t offset, double value, std::int32_t* index);
};

struct EventListTable : UnknownTable {
    static constexpr Id id{ 0x14, 0x42, 0x2C, 0x3A, 0x63, 0x34, 0xFE, 0x49, 0xB2, 0xC4, 0xF3, 0x97, 0xB9, 0x69, 0x5A,
        0x44 };
    std::int32_t (*getEventCount)(void* self);
    Result (*getEvent)(void* self, std::int32_t index, Event* out);
    Result (*addEvent)(void* self, const Event* event);
};

// Interfaces that came after the level our plugins state. Answering one of them without having it would let a newer
// host call into nothing, so each must be refused.
struct LaterInterface {
    const char* name;
    Id id;
};

// The array takes its length from its entries, so a loop over it includes an added interface
// without a count to adjust.
constexpr LaterInterface laterInterfaces[]{
    { "IPrefetchableSupport",
        { 0xDA, 0x4F, 0xE5, 0x8A, 0x30, 0xE9, 0xB9, 0x46, 0xA2, 0x85, 0x55, 0xBC, 0xDC, 0x98, 0xE2, 0x1E } },
    { "IAutomationState",
        { 0x7F, 0x28, 0xE8, 0xB4, 0xB3, 0x1B, 0xAA, 0x46, 0x83, 0xA4, 0x66, 0x67, 0x68, 0x93, 0x7B, 0xAB } },
    { "IInfoListener",
        { 0x81, 0x47, 0x19, 0x0F, 0x98, 0x8D, 0xDA, 0x4A, 0xBB, 0xA0, 0xC1, 0xEF, 0xC0, 0x11, 0xD8, 0xD0 } },
    { "IMidiLearn",
        { 0xCC, 0x49, 0x24, 0x6B, 0x97, 0x41, 0xB5, 0x40, 0xAB, 0x3C, 0x79, 0xDA, 0xC5, 0xFE, 0x5C, 0x86 } },
    { "IProcessContextRequirements",
        { 0x03, 0x43, 0x65, 0x2A, 0x76, 0xEF, 0x3D, 0x4E, 0x95, 0xB5, 0xFE, 0x83, 0x73, 0x0E, 0xF6, 0xD0 } },
    { "IDataExchangeReceiver",
        { 0xDC, 0x59, 0xA7, 0x45, 0xFA, 0x84, 0x07, 0x49, 0xAB, 0xCB, 0x61, 0x75, 0x2F, 0xC7, 0x86, 0xB6 } },
    { "IRemapParamID",
        { 0x1E, 0x02, 0x88, 0x2B, 0x86, 0x62, 0x46, 0xB6, 0xB4, 0x9D, 0xF7, 0x6A, 0x56, 0x63, 0x06, 0x1C } },
};

} // namespace host::vst3
