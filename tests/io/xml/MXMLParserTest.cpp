/*
 * Checks two parsers. The lenient one reports tags and texts to overridden methods as it meets
 * them, and Listener turns these reports into one string to compare. The strict one builds a tree
 * or raises an error, and its trees are compared by writing them back. The last tests cover size:
 * very many attributes, compressed input, and input that inflates beyond the limit.
 */
#include "io/MZLibStream.h"
#include "io/xml/MMLParser.h"
#include "tests/io/Support.h"

namespace {

std::string Repeat(std::string_view text, int count)
{
    std::string repeated;
    while (count-- > 0)
        repeated += text;
    return repeated;
}

// Writes down every report in one line.
class Listener : public MMLParser {
public:
    MString reports;

private:
    // Returning false lets the parser go on. An empty element such as <b/> arrives here twice, the
    // second time as closing.
    bool OnElement(MString name, MList<MAttribute>& attributes, bool closing) override
    {
        reports += closing ? "[/" : "[";
        reports += name;
        for (const MAttribute& attribute : attributes)
            reports += " " + attribute.name + "=" + attribute.value;
        reports += "]";
        return false;
    }

    bool OnText(MString text) override
    {
        // The brackets show where one text ends, so a text reported in two pieces would be
        // noticed.
        reports += "(" + text + ")";
        return false;
    }
};

} // namespace

TEST(MMLParser, ReportsMarkupLeniently)
{
    struct Case {
        const char* why;
        const char16_t* text;
        const char16_t* reports;
    };
    // D800 is half of a surrogate pair and 110000 is one past the last Unicode character, so
    // neither can be decoded. In a section references stay as they are, but runs of blanks still
    // shrink to one. A comment ends at "-->", not at the first "--".
    for (const Case& c : {
             Case{ "a run of blanks is one, also at the ends", u"<a>  Hello \t\n world  </a>",
                 u"[a]( Hello world )[/a]" },
             Case{ "an empty element closes at once", u"<a>x<b/>y</a>", u"[a](x)[b][/b](y)[/a]" },
             Case{ "tags need not nest", u"<b><i></b></i>", u"[b][i][/b][/i]" },
             Case{ "values need no quotes", u"<a b=x c = \"y z\">", u"[a b=x c=y z]" },
             Case{ "single quotes are plain characters", u"<a b='1'>", u"[a b='1']" },
             Case{ "attributes are sorted, and may repeat", u"<t z=1 A=2 m=3 a=4>", u"[t a=4 A=2 m=3 z=1]" },
             Case{ "references in text and values", u"<a b=\"x &amp; y\">&LT;b&gt; &quot;&apos;",
                 u"[a b=x & y](<b> \"')" },
             Case{ "a reference is decoded once", u"&amp;lt; &lt;", u"(&lt; <)" },
             Case{ "characters by number", u"&#65;&#x20AC;&#128512;&#100;", u"(A\u20AC\U0001F600d)" },
             Case{ "unknown and impossible references stay", u"&nbsp; &#0; &#xD800; &#x110000; &#; &",
                 u"(&nbsp; &#0; &#xD800; &#x110000; &#; &)" },
             Case{ "comments and declarations are skipped", u"<!-- a -- <b> --><!DOCTYPE x><?xml a=\"1\"?>x", u"(x)" },
             Case{ "sections are plain text", u"<![CDATA[  a  <b> &amp; ]]>", u"(a <b> &amp;)" },
             Case{ "stray special characters are dropped", u"<=x", u"(x)" },
         }) {
        // Each case needs a new listener, since reports only grows.
        Listener listener;
        MMLReader reader{ MString(c.text) };
        listener.Parse(reader);
        EXPECT_EQ(listener.reports, c.reports) << c.why;
    }
}

TEST(MXMLParser, BuildsTheTree)
{
    struct Case {
        const char* why;
        const char* text;
        const char* tree;
    };
    // An element has one text, which is written ahead of its children, so "y" moves before <b/>.
    // The wrong end tag behind the root would be an error if it were read. A raw line feed becomes
    // a blank in text but vanishes in quotes.
    for (const Case& c : {
             Case{ "texts are joined", "<a> x <b/> y </a>", "<a>x y<b/></a>" },
             Case{ "an end tag may be spelled differently", "<A></a>", "<A/>" },
             Case{ "nothing is read behind the root", "<a>1</a><b></c>", "<a>1</a>" },
             Case{ "a line feed survives by its number only", "<a>one&#10;two\nthree</a>", "<a>one&#10;two three</a>" },
             Case{ "line ends in quotes vanish, blanks stay", "<a b=\"x\r\n  y\"/>", "<a b=\"x  y\"/>" },
             Case{ "what comes before the root", "\xEF\xBB\xBF<?xml version=\"1.0\"?>\n<!-- c -->\n<a/>", "<a/>" },
             Case{ "another encoding", "<?xml version=\"1.0\" encoding=\"windows-1252\"?>\n<a>\xE9</a>",
                 "<a>\u00E9</a>" },
         })
        EXPECT_EQ(Write(Parse(c.text)), c.tree) << c.why;
}

TEST(MXMLParser, RefusesDamagedDocuments)
{
    struct Case {
        std::string text;
        const char* error;
    };
    // Starts the message of the errors in this table; the two checked after it come without it.
    const std::string invalid = "Invalid file contents. ";
    for (const Case& c : {
             Case{ "<a></b>", "Invalid closing element name." },
             Case{ "</a>", "Invalid closing element name." },
             Case{ "<?a/></?a>", "Invalid closing element name." },
             Case{ "<a></a b>", "Invalid closing element syntax." },
             Case{ "<a b></a>", "Invalid character found where attribute expected." },
             Case{ "<a \"b\"/>", "Special character found where attribute expected." },
             Case{ "<a/b>", "Invalid element finishing sequence." },
             Case{ "<a ?=\"\"/>", "Invalid special element sequence." },
             Case{ "<a b=\"", "Invalid character found where attribute expected." },
             Case{ "<a b=\"1", "No ending delimiter found." },
             Case{ "<a><!-- ", "No ending delimiter found." },
             Case{ "<a><", "No element name found." },
             Case{ "<a><b/>", "Closing element is missing." },
             Case{ Repeat("<a>", 1001), "Elements are nested too deeply." },
         })
        EXPECT_EQ(GetError([&] { Parse(c.text); }), MString::FromCStringCopy(invalid + c.error)) << c.text;
    EXPECT_EQ(GetError([] { Parse("hello <a/>"); }), "Text outside of any element.");
    EXPECT_EQ(GetError([] { Parse("<?xml version=\"1.0\"?>"); }), "The XML does not contain any elements.");
    // 1000 levels are allowed and 1001 are refused above. The innermost element is written as <a/>
    // with 4 characters, each of the other 999 as <a> and </a> with 7.
    EXPECT_EQ(Write(Parse(Repeat("<a>", 1000) + Repeat("</a>", 1000))).size(), 999 * 7 + 4u);
}

// A few packed kilobytes can hold such a tag. Placing each attribute by itself would stop the host for minutes.
TEST(MXMLParser, SortsAnyNumberOfAttributesAtOnce)
{
    // 100,000 names in falling order, so that inserting each at its place would move all the
    // earlier ones. They all have six digits, which makes the order as text the same as the order
    // by number.
    std::string tag = "<a";
    for (int i = 199'999; i >= 100'000; --i)
        tag += " n" + std::to_string(i) + "=\"\"";
    const MXMLElement element = Parse(tag + "/>");
    EXPECT_EQ(element.GetAttributes()[0].name, "n100000");
    EXPECT_EQ(element.GetAttributes().Last().name, "n199999");
}

TEST(MXMLParser, ReadsPlainAndCompressedDocuments)
{
    const MXMLElement element = Parse("<s b=\"2\" a=\"1\">text<c/><d>x</d></s>");
    for (bool compressed : { false, true }) {
        // The document starts behind 6 other bytes, so both forms have to be read from the current
        // position and not from the start of the stream.
        MMemoryStream stream;
        stream.Write("before", 6);
        if (compressed)
            MXMLWriter::SaveZLib(element, stream);
        else
            MXMLWriter::Write(element, stream, MXMLWriter::Form::Indented);
        stream.Seek(6);
        // The old name and attribute must not survive the reading.
        MXMLElement loaded("old");
        loaded.SetAttribute("old", "1");
        EXPECT_TRUE(MXMLParser::ParseZLibOrPlain(loaded, stream));
        EXPECT_EQ(Write(loaded), Write(element));
    }
    // An empty stream is no error: the result is false, and the element is cleared all the same.
    MMemoryStream nothing;
    MXMLElement cleared("old", "text");
    EXPECT_FALSE(MXMLParser::ParseZLibOrPlain(cleared, nothing));
    EXPECT_EQ(cleared.GetText(), "");
}

TEST(MXMLParser, RefusesWhatInflatesBeyondReason)
{
    MMemoryStream bomb;
    MZLibStream compressing(bomb, MZLibStream::Mode::Compress, 11);
    const std::string blanks(1 << 20, ' ');
    compressing.Write("<a>", 3);
    // The blanks alone reach the limit, in steps of 1 MiB, and the two tags add 7 bytes, so the
    // total is beyond it whatever its value. Equal blanks pack so well that the compressed stream
    // stays small.
    for (int size = 0; size < MZLibStream::maximalInflatedBytes; size += 1 << 20)
        compressing.Write(blanks.data(), 1 << 20);
    compressing.Write("</a>", 4);
    // Writes out what the compressor still holds; without it the stream would break off and could
    // fail for that reason instead.
    compressing.Finish();
    bomb.Seek(0);
    MXMLElement element;
    EXPECT_EQ(GetError([&] { MXMLParser::ParseZLibOrPlain(element, bomb); }), "The compressed data is too large.");
}
