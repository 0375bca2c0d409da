/*
 * Turns markup into a tree of paragraphs, rows and objects as its tags and texts come in. OnText
 * adds to the current paragraph, while OnElement either records a tag into a tag set or hands it
 * to Apply, which tries the built-in tags before the recorded sets. New items go into `container`,
 * which moves between the document and the last cell of the innermost open row. Whenever
 * `container` changes, `paragraph` must be dropped with it, so both go through Enter.
 */
#include "gui/text/MSTMLParser.h"

#include "gui/text/MSTMLAttributes.h"
#include "gui/text/MSTMLImage.h"
#include "gui/text/MSTMLIndicator.h"
#include "gui/text/MSTMLLine.h"
#include "gui/text/MSTMLRectangle.h"

namespace {

// Measuring and painting descend into every level, and must not run out of stack.
constexpr int maximalTableLevels = 100;
// The limit for one tag of the text. Sets that use each other twice would otherwise double the work with every set.
constexpr int maximalReplayedTags = 200;

template <typename Value>
struct NamedTag {
    const char* name;
    Value value;
};

constexpr NamedTag<MStdFont> fontTags[] = { { "b", MStdFont::Bold }, { "i", MStdFont::Italic },
    { "s", MStdFont::Small }, { "normal", MStdFont::Normal }, { "l1", MStdFont::Large1 }, { "l2", MStdFont::Large2 },
    { "l3", MStdFont::Large3 }, { "l4", MStdFont::Large4 } };
constexpr NamedTag<MStdColor> colorTags[]
    = { { "cd", MStdColor::Text }, { "clight", MStdColor::Light }, { "cdark", MStdColor::Dark },
          { "cred", MStdColor::Red }, { "cgreen", MStdColor::Green }, { "cblue", MStdColor::Blue } };
constexpr NamedTag<MTextFlags> alignmentTags[] = { { "left", MTextFlags::LeftTop }, { "center", MTextFlags::Center },
    { "right", MTextFlags::Right }, { "justify", MTextFlags::Justify } };

// Ignores case. The result points into the table itself, so it stays valid for as long as the
// program runs; null means that the name isn't in the table.
template <typename Value, std::size_t count>
const Value* FindTag(const NamedTag<Value> (&tags)[count], const MString& name)
{
    for (const NamedTag<Value>& tag : tags)
        if (name.EqualsNoCase(tag.name))
            return &tag.value;
    return nullptr;
}

// A closing tag takes back the last of its kind, whichever that was.
template <typename Value>
void PushOrPop(std::vector<Value>& stack, Value value, bool closing)
{
    if (!closing)
        stack.push_back(value);
    else if (!stack.empty())
        stack.pop_back();
}

template <typename Value>
std::optional<Value> GetTop(const std::vector<Value>& stack)
{
    return stack.empty() ? std::nullopt : std::optional(stack.back());
}

} // namespace

MSTMLParser::MSTMLParser(MSTMLContainer& document, bool singleLine)
    : document(document)
    , container(&document)
    , lineMode(singleLine ? MTextFlags::SingleLine : MTextFlags::LeftTop)
{
}

bool MSTMLParser::OnText(MString text)
{
    if (container)
        GetParagraph().Append(std::move(text));
    return false;
}

bool MSTMLParser::OnElement(MString name, MList<MAttribute>& list, bool closing)
{
    const MSTMLAttributes attributes(list);
    if (name.EqualsNoCase("tagset")) {
        const MString* setName = attributes.Find("name");
        // Opening a set of a known name adds to the tags it has. A tagset tag inside a set isn't
        // recorded but switches the recording.
        recording = closing ? nullptr : &tagSets[setName ? *setName : MString()];
    } else if (recording) {
        recording->tags.push_back({ std::move(name), list, closing });
    } else {
        // Restarted here and not in Replay, so that sets within sets draw on the same budget.
        replaysLeft = maximalReplayedTags;
        Apply(name, attributes, closing);
    }
    return false;
}

void MSTMLParser::Apply(const MString& name, const MSTMLAttributes& attributes, bool closing)
{
    // Style, paragraph and table tags come first, so a set named "b" is recorded but never
    // replayed. Closing tags skip ApplyObjectTag, since an object is complete with its opening
    // tag.
    if (ApplyStyleTag(name, attributes, closing) || ApplyParagraphTag(name, attributes, closing)
        || ApplyTableTag(name, attributes, closing) || (!closing && ApplyObjectTag(name, attributes)))
        return;
    if (const auto set = tagSets.find(name); set != tagSets.end())
        Replay(set->second, closing);
}

// Opening applies the recorded tags in order, closing takes them back in reverse: a set of b and
// cred opens b, then cred, and closes cred, then b. Closing tags recorded in the set act only when
// it opens.
void MSTMLParser::Replay(TagSet& set, bool closing)
{
    // A set that comes up again during its own replay, directly or through another set, is
    // ignored; otherwise it would spend the whole budget on itself.
    if (std::exchange(set.replaying, true))
        return;
    const std::size_t count = set.tags.size();
    for (std::size_t i = 0; i < count && replaysLeft-- > 0; ++i) {
        const TagSet::Tag& tag = set.tags[closing ? count - 1 - i : i];
        if (!closing || !tag.closing)
            Apply(tag.name, MSTMLAttributes(tag.attributes), closing || tag.closing);
    }
    set.replaying = false;
}

bool MSTMLParser::ApplyStyleTag(const MString& name, const MSTMLAttributes& attributes, bool closing)
{
    if (const MStdFont* font = FindTag(fontTags, name)) {
        PushOrPop(fonts, *font, closing);
    } else if (const MStdColor* color = FindTag(colorTags, name)) {
        PushOrPop(colors, *color, closing);
    } else if (name.EqualsNoCase("alpha")) {
        std::uint8_t alpha = 255;
        attributes.Read("value", alpha);
        PushOrPop(alphas, alpha, closing);
    } else if (name.EqualsNoCase("ci")) {
        // A count and not a flag, so that text stays inverse until the outermost of nested ci tags
        // is closed.
        inversions += closing ? -1 : 1;
    } else {
        return false;
    }
    // Between cells only the stacks change. The next paragraph picks the style up, as GetParagraph
    // starts it with GetStyle.
    if (container)
        GetParagraph().StartRun(GetStyle());
    return true;
}

bool MSTMLParser::ApplyParagraphTag(const MString& name, const MSTMLAttributes& attributes, bool closing)
{
    const MTextFlags* newAlignment = FindTag(alignmentTags, name);
    if (!newAlignment && !name.EqualsNoCase("p"))
        return false;
    // A closing tag ends the paragraph too. The next text starts a new one with the same
    // alignment, since closing doesn't bring back an earlier one.
    paragraph = nullptr;
    if (container && !closing) {
        if (newAlignment)
            alignment = *newAlignment;
        GetParagraph().Read(attributes);
    }
    return true;
}

bool MSTMLParser::ApplyTableTag(const MString& name, const MSTMLAttributes& attributes, bool closing)
{
    if (name.EqualsNoCase("td")) {
        // A cell outside of a row is ignored but counts as handled, so that Apply doesn't look for
        // a set of that name.
        if (rows.empty())
            return true;
        MSTMLTableCell* cell = closing ? nullptr : &rows.back()->AddCell();
        if (cell)
            cell->Read(attributes);
        Enter(cell);
        return true;
    }

    const bool isListItem = name.EqualsNoCase("li");
    if (!isListItem && !name.EqualsNoCase("tr"))
        return false;
    // Either closing tag closes the innermost row, whichever tag opened it. If an li isn't closed,
    // the next li becomes a row nested inside it.
    if (closing)
        CloseRow();
    else if (container && isListItem)
        OpenListItem(attributes);
    else if (container)
        OpenRow().Read(attributes);
    return true;
}

bool MSTMLParser::ApplyObjectTag(const MString& name, const MSTMLAttributes& attributes)
{
    if (!container)
        return false;
    if (name.EqualsNoCase("img")) {
        auto image = std::make_unique<MSTMLImage>();
        image->Read(attributes);
        GetParagraph().Append(std::move(image));
    } else if (name.EqualsNoCase("hline")) {
        container->Add<MSTMLLine>().Read(attributes);
        paragraph = nullptr;
    } else if (name.EqualsNoCase("rectangle")) {
        // The current paragraph stays open, so text after the rectangle goes on in the paragraph
        // before it.
        container->Add<MSTMLRectangle>().Read(attributes);
    } else if (name.EqualsNoCase("indicator")) {
        container->Add<MSTMLIndicator>().Read(attributes);
    } else {
        return false;
    }
    return true;
}

MSTMLRun::Style MSTMLParser::GetStyle() const
{
    return { GetTop(fonts), GetTop(colors), GetTop(alphas).value_or(255), inversions > 0 };
}

// The current paragraph; starts one if there is none.
MSTMLParagraph& MSTMLParser::GetParagraph()
{
    if (!paragraph)
        paragraph = &container->Add<MSTMLParagraph>(alignment | lineMode, GetStyle());
    return *paragraph;
}

void MSTMLParser::Enter(MSTMLContainer* next)
{
    container = next;
    paragraph = nullptr;
}

MSTMLTableRow& MSTMLParser::OpenRow()
{
    // List items count as levels too, since they are rows. With 100 rows open, the next is refused
    // before it is added.
    if (std::ssize(rows) >= maximalTableLevels)
        ThrowInvalid("Tables are nested too deeply.");
    rows.push_back(&container->Add<MSTMLTableRow>());
    Enter(nullptr);
    return *rows.back();
}

void MSTMLParser::OpenListItem(const MSTMLAttributes& attributes)
{
    int size = 2;
    attributes.Read("size", size);
    MSTMLTableRow& row = OpenRow();
    // The bullet's cell is filled without being entered; the item's text goes into the second
    // cell.
    MSTMLTableCell& bullet = row.AddCell();
    bullet.MakeBulletCell();
    bullet.Add<MSTMLImage>(size == 1 ? MStdIcon::Bullet1 : size == 2 ? MStdIcon::Bullet2 : MStdIcon::Bullet3);
    Enter(&row.AddCell());
}

void MSTMLParser::CloseRow()
{
    if (rows.empty())
        return;
    rows.pop_back();
    // The last cell of the outer row is the one in which the closed row was opened, since td tags
    // reach only the innermost row.
    Enter(rows.empty() ? &document : rows.back()->GetLastCell());
}
