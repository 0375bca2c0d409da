#include "io/MResourceTable.h"

#include "core/MException.h"
#include "io/MMemoryStream.h"
#include "io/MZLibStream.h"

#include <algorithm>
#include <gtest/gtest.h>

namespace {

std::string Compress(const std::string& text)
{
    MMemoryStream stream;
    MZLibStream compressed(stream, MZLibStream::Mode::Compress);
    compressed.Write(text.data(), static_cast<int>(text.size()));
    compressed.Finish();
    return { stream.GetData().Bytes(), stream.GetData().Bytes() + stream.GetData().Size() };
}

std::string Word(std::size_t value)
{
    std::string bytes;
    for (int shift = 0; shift < 32; shift += 8)
        bytes += static_cast<char>(value >> shift);
    return bytes;
}

// Makes source lines readable.
std::string WithDoubleQuotes(std::string xml)
{
    std::replace(xml.begin(), xml.end(), '\'', '"');
    return xml;
}

MData Pack(const std::string& index, const std::string& data)
{
    const std::string bytes = Word(0) + Word(index.size()) + Word(data.size()) + index + data;
    return MData::Copy(bytes.data(), static_cast<int>(bytes.size()));
}

std::string Get(const MResourceTable& table, const char* id)
{
    const MData data = table.Get(id);
    return { data.Bytes(), data.Bytes() + data.Size() };
}

} // namespace

TEST(MResourceTable, FindsResourcesByName)
{
    const std::string squeezed = Compress("plain again");
    const std::string index
        = WithDoubleQuotes("<any><RESOURCES><xresource id='style'/><resource id='logo' offset='0' size='2'/>"
                           "<ResourceEq id='peak' offset='2' size='3'/><resource id='peak' offset='0' size='1'/>"
                           "<resource id='zip' offset='5' compressed='1' size='"
            + std::to_string(squeezed.size()) + "'/></RESOURCES></any>");
    MResourceTable first;
    first.Load(Pack(index, "abcde" + squeezed));
    MMemoryStream saved;
    first.Save(saved);
    for (const MData& package :
        { Pack(index, "abcde" + squeezed), Pack(Compress(index), "abcde" + squeezed), saved.GetData() }) {
        MResourceTable table;
        table.Load(package);
        EXPECT_EQ(Get(table, "LOGO"), "ab");
        EXPECT_EQ(Get(table, "peak"), "cde");
        EXPECT_EQ(Get(table, "zip"), "plain again");
        EXPECT_FALSE(table.Has("style"));
        EXPECT_THROW(table.Get("style"), MException);
    }
}

TEST(MResourceTable, RefusesDamagedPackagesAndKeepsTheOldOne)
{
    MResourceTable table;
    const auto entry = [](const std::string& attributes) {
        return Pack(WithDoubleQuotes("<a><resources><resource " + attributes + "/></resources></a>"), "xbc");
    };
    table.Load(entry("id='x' offset='0' size='1'"));

    MData cut = entry("id='x' offset='0' size='3'");
    cut.Resize(cut.Size() - 1);
    for (const auto& [why, package] : std::initializer_list<std::pair<const char*, MData>>{
             { "nothing at all", MData() },
             { "less data than announced", cut },
             { "an index longer than the package", MData::Copy("\0\0\0\0\xFF\xFF\xFF\xFF\xFF\xFF\xFF\xFF<a/>", 16) },
             { "a slice that ends behind the data", entry("id='x' offset='1' size='3'") },
             { "a slice that begins before it", entry("id='x' offset='-1' size='2'") },
             { "a sum that wraps", entry("id='x' offset='9223372036854775807' size='3'") },
             { "a negative size", entry("id='x' offset='2' size='-1'") },
             { "no place", entry("id='x' size='3'") },
         }) {
        EXPECT_THROW(table.Load(package), MException) << why;
        EXPECT_EQ(Get(table, "x"), "x") << why;
    }
}
