/*
 * Checks the element tree: looking up and changing attributes and children, mixing two trees by
 * chance, keeping bytes or whole documents as hexadecimal text, walking a tree while it changes,
 * and storing settings in both directions. Most trees are parsed from short texts and compared by
 * writing them back on one line, so the parser and the writer take part in nearly every result.
 */
#include "core/SharedRandom.h"
#include "io/xml/MXMLDocument.h"
#include "io/xml/MXMLElementIterator.h"
#include "io/xml/MXMLTreeIterator.h"
#include "tests/io/Support.h"

TEST(MXMLElement, FindsAttributesWhateverTheirSpelling)
{
    MXMLElement element("settings");
    element.SetAttribute("b", "1");
    element.SetAttribute("A", "2");
    element.SetAttribute("c", "3");
    element.SetAttribute(u"\u00C9lan", "4");
    element.SetAttribute("B", "5");
    element.SetInt64Attribute("number", -5);
    element.SetDoubleAttribute("third", 1.0 / 3);
    EXPECT_EQ(
        Write(element), "<settings A=\"2\" b=\"5\" c=\"3\" \u00C9lan=\"4\" number=\"-5\" third=\"0.333333333333\"/>");
    EXPECT_EQ(element.GetAttribute("elan"), "4");
    EXPECT_EQ(element.GetAttribute("missing", "default"), "default");
    EXPECT_EQ(GetError([&] { element.GetRequiredAttribute("gain"); }), "Could not find required attribute (gain).");

    EXPECT_TRUE(element.HasAttribute("C"));
    EXPECT_EQ(*element.FindAttribute("C"), "3");
    element.RemoveAttribute("a");
    EXPECT_EQ(element.FindAttribute("a"), nullptr);
}

TEST(MXMLElement, FindsAndChangesChildren)
{
    MXMLElement root = Parse("<r><a n='1'/><b/><A n='2'/><c><a/></c></r>");
    // Finds direct children in either case, here at 0 and 2, but not the a inside c.
    MXMLElementIterator named(root, "a");
    EXPECT_EQ(named.Next(), &root.GetSubItem(0));
    EXPECT_EQ(named.Next(), &root.GetSubItem(2));
    EXPECT_EQ(named.Next(), nullptr);
    EXPECT_EQ(named.Next(), nullptr);
    EXPECT_EQ(GetError([&] { named.GetElement(); }), "XML item iterator has not been initialized.");

    // The quotes belong to the value, since the parser takes single quotes as plain characters.
    EXPECT_EQ(root.FindChildWithAttribute("a", "n", "'2'"), &root.GetSubItem(2));
    EXPECT_EQ(&root.GetOrAddSubItem("B"), &root.GetSubItem(1));
    EXPECT_EQ(root.GetOrAddSubItem("new").GetDepth(), 1);
    EXPECT_EQ(GetError([&] { root.GetRequiredSubItem("d"); }), "Could not find required subitem (d).");

    root.RemoveSubItems("a");
    EXPECT_EQ(Write(root), "<r><b/><c><a/></c><new/></r>");
    // Copies the children once although source and target are the same, so the list must not be
    // followed while it grows.
    root.CopySubItems(root);
    root.GetSubItem(0).Remove();
    EXPECT_EQ(Write(root), "<r><c><a/></c><new/><b/><c><a/></c><new/></r>");
    // The source is a child that the assignment itself destroys, so its contents have to be
    // secured first. The children must then point to root as their parent.
    root = root.GetSubItem(0); // a part of itself
    EXPECT_EQ(Write(root), "<c><a/></c>");
    EXPECT_EQ(root.GetSubItem(0).GetParent(), &root);
}

TEST(MXMLElement, CrossesSettingsByChance)
{
    MXMLElement target = Parse(R"(<t a="1"><c v="1"/><g x="0" y="0"/></t>)");
    MXMLElement source = Parse(R"(<t a="2" b="3">S<c v="9"/><d w="5"><e/></d><g x="7" y="8"/></t>)");
    SharedRandom::Seed(3);
    target.RandomCrossover(source);
    // With this seed a stays 1, v becomes 9 and of g only y is taken. The missing b and d are
    // added, d without its child, while the text S is not.
    EXPECT_EQ(Write(target), R"(<t a="1" b="3"><c v="9"/><g x="0" y="8"/><d w="5"/></t>)");
    // One step of the generator from the state that the crossover has to leave. A draw more or
    // less inside it would change the results of every later use of the same seed.
    EXPECT_EQ(SharedRandom::Draw(), (354542668u * 214013 + 2531011) >> 16 & 0x7FFF)
        << "the number of draws is fixed too";
    // Children that found a partner, c and g, are taken out of the source.
    EXPECT_EQ(Write(source), R"(<t a="2" b="3">S<d w="5"><e/></d></t>)");
}

TEST(MXMLElement, CrossesOneLevelWithoutMixingChildren)
{
    // Many seeds are tried because a single one could give equal values by luck. Equal x and y
    // mean that g was taken or left as a whole.
    for (int seed = 0; seed < 32; ++seed) {
        MXMLElement target = Parse(R"(<t><g x="0" y="0"/></t>)"), source = Parse(R"(<t><g x="1" y="1"/></t>)");
        SharedRandom::Seed(seed);
        target.RandomCrossover(source, MXMLElement::Crossover::OneLevel);
        EXPECT_EQ(target.GetSubItem(0).GetAttribute("x"), target.GetSubItem(0).GetAttribute("y"));
    }
}

TEST(MXMLElement, KeepsBytesInItsText)
{
    for (int size : { 0, 1, 4095, 4096, 8192, 12288 })
        for (bool compress : { false, true }) {
            std::string bytes(size, '\0');
            for (int i = 0; i < size; ++i)
                bytes[i] = static_cast<char>(i * i >> 3);
            MXMLElement element("e");
            element.SetDataFromBuffer(bytes.data(), size, compress);
            EXPECT_EQ(element.GetText().Mid(0, 4), !compress ? element.GetText().Mid(0, 4) : "78DA");

            MMemoryStream read;
            // GetData writes at the current position and returns to it, so the caller can read at
            // once.
            read.Write("before", 6);
            element.GetData(read, compress);
            EXPECT_EQ(read.GetPosition(), 6) << "the data begins where the stream stood";
            EXPECT_EQ(GetBytes(read), "before" + bytes);

            std::string buffer(size, 'x');
            element.GetDataToBuffer(buffer.data(), size, compress);
            EXPECT_EQ(buffer, bytes);
        }
}

TEST(MXMLElement, ReadsBytesOfAnyLength)
{
    unsigned char buffer[4] = { 1, 1, 1, 1 };
    MXMLElement("e", "00abFF7").GetDataToBuffer(buffer, 4, false);
    EXPECT_THAT(buffer, testing::ElementsAre(0, 0xAB, 0xFF, 1)) << "a lone last digit doesn't count";
    MXMLElement("e", "0102030405060708").GetDataToBuffer(buffer, 4, false);
    EXPECT_THAT(buffer, testing::ElementsAre(1, 2, 3, 4));
    EXPECT_EQ(GetError([&] { MXMLElement("e", "0G").GetDataToBuffer(buffer, 4, false); }),
        "Invalid character to be converted to a number.");

    MXMLElement small;
    small.SetDataFromBuffer("abc", 3, true);
    // Compressed data must fill the buffer exactly: 3 bytes for 4 is an error, whereas short plain
    // data above left the rest untouched.
    EXPECT_EQ(GetError([&] { small.GetDataToBuffer(buffer, 4, true); }), "Value doesn't have correct format.");
    MMemoryStream stream;
    // 12 digits are 6 bytes, which cuts the compressed stream off before its end.
    small.SetText(small.GetText().Mid(0, 12));
    EXPECT_EQ(GetError([&] { small.GetData(stream, true); }), "Source compressed stream has invalid content.");
}

TEST(MXMLElement, KeepsDocumentsInItsText)
{
    const MXMLElement document = Parse("<a b=\"1\"><c>x y</c></a>");
    MXMLElement holder("holder");
    holder.StoreElementAsData(document, true);
    MXMLElement loaded;
    Parse(Write(holder)).LoadElementFromData(loaded, true);
    EXPECT_EQ(Write(loaded), Write(document));

    holder.StoreElementAsData(document, false, MXMLWriter::Form::Indented);
    EXPECT_GT(holder.GetText().FindNoCase("0A093C63"), 0) << "a line feed and a tab before the child";
}

TEST(MXMLTreeIterator, LetsTheCallerChangeWhatItVisits)
{
    // The name is noted before the change, as the element may be gone afterwards. Changing a,
    // which has children, must skip a1 and a2 and still go on to b.
    const auto visit = [](auto&& change) {
        const MXMLElement root = Parse("<r><a><a1/><a2/></a><b/><c/></r>");
        MString names;
        MXMLTreeIterator elements(root);
        while (MXMLElement* element = elements.Next()) {
            names += element->GetName();
            if (element->GetName() == "a" || element->GetName() == "b")
                change(elements, *element);
        }
        return names;
    };
    EXPECT_EQ(visit([](auto&, auto&) {}), "aa1a2bc");
    EXPECT_EQ(visit([](auto&, MXMLElement& element) { element.Clear(); }), "abc");
    EXPECT_EQ(visit([](MXMLTreeIterator& elements, auto&) { elements.RemoveCurrent(); }), "abc");
}

TEST(MXMLDocument, StoresBothWays)
{
    struct Settings {
        MString name;
        double gain;
        int index;
        bool enabled;
        std::array<std::int8_t, 4> types;
        std::array<float, 2> steps;

        // One list of fields serves both directions; whether the document came from Save or Load
        // decides if a field is read or written.
        void Store(const MXMLDocument& document)
        {
            document.Store("name", name, "Init");
            document.Store("gain", gain, 1);
            document.Store("index", index, 7);
            document.GetSubItem("more").Store("enabled", enabled, true);
            document.StoreByteValueArray("Types", 1, types, 1);
            document.StoreFloatValueArray("Item", 0, steps);
        }
        bool operator==(const Settings&) const = default;
    };
    Settings settings{ "Loud", -0.25, 3, false, { 0, 1, 2, 1 }, { 0.25f, -1 } };
    MXMLElement element("s");
    // Bytes equal to their default are left out: of 0, 1, 2, 1 with default 1, just the first and
    // third are written, numbered from 1. The floats have no default and are both written,
    // numbered from 0.
    settings.Store(MXMLDocument::Save(element));
    EXPECT_EQ(Write(element),
        "<s gain=\"-0.25\" index=\"3\" Item0=\"0.250000\" Item1=\"-1.000000\" name=\"Loud\" Types1=\"0\" Types3=\"2\">"
        "<more enabled=\"0\"/></s>");

    Settings loaded{};
    loaded.Store(MXMLDocument::Load(element));
    EXPECT_EQ(loaded, settings);

    // loaded still holds the earlier values, so this also shows that missing fields are reset to
    // their defaults and a missing float to 0. For Item0 the child's value wins over the
    // attribute.
    MXMLElement other = Parse("<s Item0=\"0.7\"><Item0 value=\"0.5\"/></s>");
    loaded.Store(MXMLDocument::Load(other));
    EXPECT_EQ(loaded, (Settings{ "Init", 1, 7, true, { 1, 1, 1, 1 }, { 0.5f, 0 } }));
}
