/*
 * Holds the state between the callbacks for tags and texts: the place where new items go, the
 * styles in force and the recorded tag sets. The parser doesn't own the items it makes. It only
 * points to them in their containers, so the document must outlive the parser.
 */
#pragma once

#include "core/text/MNameMap.h"
#include "gui/text/MSTMLParagraph.h"
#include "gui/text/MSTMLTableRow.h"
#include "io/xml/MMLParser.h"

// Builds the items of a document from its markup, which MSTML.h describes.
class MSTMLParser : public MMLParser {
public:
    MSTMLParser(MSTMLContainer& document, bool singleLine);

private:
    // A name that stands for other tags.
    struct TagSet {
        struct Tag {
            MString name;
            MList<MAttribute> attributes;
            bool closing = false;
        };
        std::vector<Tag> tags;
        // Set while Replay works on this set, to keep it from replaying itself.
        bool replaying = false;
    };

    bool OnElement(MString name, MList<MAttribute>& attributes, bool closing) override;
    bool OnText(MString text) override;

    void Apply(const MString& name, const MSTMLAttributes& attributes, bool closing);
    bool ApplyStyleTag(const MString& name, const MSTMLAttributes& attributes, bool closing);
    bool ApplyParagraphTag(const MString& name, const MSTMLAttributes& attributes, bool closing);
    bool ApplyTableTag(const MString& name, const MSTMLAttributes& attributes, bool closing);
    bool ApplyObjectTag(const MString& name, const MSTMLAttributes& attributes);
    void Replay(TagSet& set, bool closing);

    MSTMLRun::Style GetStyle() const;
    MSTMLParagraph& GetParagraph();
    void Enter(MSTMLContainer* next);
    MSTMLTableRow& OpenRow();
    void OpenListItem(const MSTMLAttributes& attributes);
    void CloseRow();

    MSTMLContainer& document;
    MSTMLContainer* container; // null between the cells of a row, where text is dropped
    // Null when the next text or style has to start a new paragraph.
    MSTMLParagraph* paragraph = nullptr;
    std::vector<MSTMLTableRow*> rows; // those still open

    MTextFlags lineMode;
    // Outlasts the paragraph: p keeps it until another alignment tag opens.
    MTextFlags alignment = MTextFlags::Justify;
    std::vector<MStdFont> fonts;
    std::vector<MStdColor> colors;
    std::vector<std::uint8_t> alphas;
    int inversions = 0;

    MNameMap<TagSet> tagSets;
    // The set whose definition is open; null outside of one.
    TagSet* recording = nullptr;
    int replaysLeft = 0;
};
