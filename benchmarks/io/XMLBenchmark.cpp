/*
 * Times the XML parser and writer on two forms of the same library, one with plain settings and
 * one with packed presets, and runs pugixml on the same documents. A function passed to each
 * benchmark builds the library before timing starts. Both parsers read text made by our own
 * writer, and both writers send their output to sinks that drop it. All report bytes per second by
 * the size of that text, so the rates can be compared.
 */
#include "core/text/MFormat.h"
#include "io/MMemoryStream.h"
#include "io/xml/MXMLElement.h"
#include "io/xml/MXMLParser.h"
#include "io/xml/MXMLWriter.h"

#include <benchmark/benchmark.h>
#include <pugixml.hpp>

// Reading and writing a preset library of 1 MB, and the same library packed, beside a parser that does nothing else.

namespace {

MXMLElement MakePresets()
{
    MXMLElement library("presets");
    double value = 0.1;
    for (int i = 0; i < 630; ++i) {
        MXMLElement& preset = library.AddSubItem("preset");
        preset.SetAttribute("name", Format("Preset {0}", i));
        for (int band = 0; band < 5; ++band) {
            MXMLElement& settings = preset.AddSubItem(Format("Band{0}", band));
            for (const char* name :
                { "Frequency", "Gain", "Q", "Dynamics.Threshold", "Dynamics.Ratio", "Harmonics.Depth", "Saturation" }) {
                // Starting from 0.1 this gives 0.351, then about 0.888, and goes on without
                // settling, while staying between 0 and 1. So the numbers have many digits to
                // write and read, yet are the same in each run.
                value = 3.9 * value * (1 - value);
                settings.SetDoubleAttribute(name, value);
            }
            for (const char* name : { "Enabled", "Filter", "Harmonics.Linear", "Slope" })
                settings.SetInt64Attribute(name, band);
            // The ampersand has to be escaped in writing and resolved in reading, so that path is
            // measured too.
            settings.AddSubItem("Envelope", "0 0.5 1 & more");
        }
    }
    return library;
}

// As users keep them: each preset packed into the text of one element.
MXMLElement MakePackedPresets()
{
    MXMLElement library("presets");
    // The loop keeps the temporary library alive until its last preset is packed.
    for (const MXMLElement& preset : MakePresets()) {
        MXMLElement& packed = library.AddSubItem("preset");
        packed.SetAttribute("name", preset.GetAttribute("name"));
        packed.SetAttribute("compressed", "1");
        packed.StoreElementAsData(preset, true);
    }
    return library;
}

std::string MakeDocument(const MXMLElement& element)
{
    MMemoryStream stream;
    MXMLWriter::Write(element, stream, MXMLWriter::Form::Indented);
    // Copies the bytes, since the stream ends with this function.
    return { reinterpret_cast<const char*>(stream.GetData().Bytes()), std::size_t(stream.GetData().Size()) };
}

void SetBytes(benchmark::State& state, const std::string& document)
{
    // Call it after the loop, when the number of iterations is final.
    state.SetBytesProcessed(state.iterations() * static_cast<std::int64_t>(document.size()));
}

void ParseDocument(benchmark::State& state, MXMLElement (*make)())
{
    const std::string document = MakeDocument(make());
    for (auto _ : state) {
        // The document is declared outside the loop, so the bytes referred to outlive each stream.
        MMemoryStream stream(MData::Refer(document.data(), static_cast<int>(document.size())));
        MXMLElement element;
        MXMLParser::ParseStream(element, stream);
    }
    SetBytes(state, document);
}

void ParseWithPugixml(benchmark::State& state, MXMLElement (*make)())
{
    const std::string document = MakeDocument(make());
    for (auto _ : state) {
        pugi::xml_document parsed;
        // Works on a copy of its own, as the buffer is const, so that copy is part of the time.
        parsed.load_buffer(document.data(), document.size());
    }
    SetBytes(state, document);
}

// Writing counts without what it costs to keep the bytes.
class Sink : public MStream {
public:
    // Taking the pointer as used keeps the compiler from dropping the work that led to it.
    void Write(const void* bytes, int) override { benchmark::DoNotOptimize(bytes); }
};

class PugixmlSink : public pugi::xml_writer {
public:
    void write(const void* bytes, std::size_t) override { benchmark::DoNotOptimize(bytes); }
};

void WriteDocument(benchmark::State& state, MXMLElement (*make)())
{
    const MXMLElement element = make();
    Sink sink;
    for (auto _ : state)
        MXMLWriter::Write(element, sink, MXMLWriter::Form::Indented);
    // Written once more, untimed, only to learn the size; it is the same indented form as in the
    // loop.
    SetBytes(state, MakeDocument(element));
}

void WriteWithPugixml(benchmark::State& state, MXMLElement (*make)())
{
    const std::string document = MakeDocument(make());
    pugi::xml_document parsed;
    // Parsed ahead of the loop, so that only saving is timed.
    parsed.load_buffer(document.data(), document.size());
    PugixmlSink sink;
    for (auto _ : state)
        parsed.save(sink, "\t");
    SetBytes(state, document);
}

BENCHMARK_CAPTURE(ParseDocument, settings, MakePresets)->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(ParseWithPugixml, settings, MakePresets)->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(ParseDocument, packed, MakePackedPresets)->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(ParseWithPugixml, packed, MakePackedPresets)->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(WriteDocument, settings, MakePresets)->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(WriteWithPugixml, settings, MakePresets)->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(WriteDocument, packed, MakePackedPresets)->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(WriteWithPugixml, packed, MakePackedPresets)->Unit(benchmark::kMicrosecond);

} // namespace
