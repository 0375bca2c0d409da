#pragma once

#include "gui/controls/AddClipboardButtons.h"
#include "gui/dialogs/files/MFileDialog.h"
#include "gui/window/MWindows.h"
#include "io/MClipboard.h"
#include "io/xml/MXMLDocument.h"
#include "io/xml/MXMLParser.h"
#include "io/xml/MXMLWriter.h"
#include "values/MLive.h"

// Copies a live record to the clipboard or into a file and takes it back from there, also between plugins and programs.
// It travels as the document that it stores itself into. Like its record it is a handle, which needn't be kept.
//
//     MClipboardManagerT(band, "EqBand").CreateCaptionButtons(*this);
template <typename Record>
class MClipboardManagerT {
public:
    using Store = std::function<void(Record&, const MXMLDocument&)>;

    // The document's element is named like the format, unless it has a name of its own.
    MClipboardManagerT(MLive<Record> record, MString format, Store store = &Record::Store, MString elementName = {})
        : record(std::move(record))
        , format(std::move(format))
        , elementName(elementName.IsEmpty() ? this->format : elementName)
        , store(std::move(store))
    {
    }

    void Copy() const { MWindows::Get().GetClipboard().SetDocument(format, MakeDocument()); }
    // Raises, and has changed nothing, when the clipboard has no such document.
    void Paste() const { TakeDocument(MWindows::Get().GetClipboard().GetDocument(format)); }

    void CreateCaptionButtons(MControl& owner) const
    {
        AddClipboardButtons(
            owner, [manager = *this] { manager.Copy(); }, [manager = *this] { manager.Paste(); });
    }

    // The user is asked for the file. If it can't be written or read, an exception is raised and nothing has changed.
    void SaveToFile(MControl& owner, const MFileTypeFilter& type) const
    {
        if (const std::optional<MString> path = ChooseFile(owner, type, MFileDialog::Purpose::Save))
            MXMLWriter::SaveFile(MakeDocument(), *path);
    }
    void LoadFromFile(MControl& owner, const MFileTypeFilter& type) const
    {
        const std::optional<MString> path = ChooseFile(owner, type, MFileDialog::Purpose::Open);
        if (!path)
            return;
        MXMLElement element;
        if (!MXMLParser::ParseFile(element, *path))
            MXMLParser::ThrowNoElements();
        TakeDocument(std::move(element));
    }

private:
    MXMLElement MakeDocument() const
    {
        MXMLElement element(elementName);
        Record saved = *record;
        store(saved, MXMLDocument::Save(element));
        return element;
    }

    // Loads into a new record, which then takes the old one's place.
    void TakeDocument(MXMLElement element) const
    {
        Record loaded{};
        store(loaded, MXMLDocument::Load(element));
        record.Set(loaded);
    }

    // Nothing is chosen when the owner was destroyed meanwhile: the record may have gone with it.
    std::optional<MString> ChooseFile(MControl& owner, const MFileTypeFilter& type, MFileDialog::Purpose purpose) const
    {
        const MControlRef alive = &owner;
        const std::optional<MString> path = MFileDialog::Choose({ .owner = &owner,
            .name = format + "io",
            .title = type.description,
            .purpose = purpose,
            .types = { type } });
        return alive ? path : std::nullopt;
    }

    MLive<Record> record;
    MString format, elementName;
    Store store;
};
