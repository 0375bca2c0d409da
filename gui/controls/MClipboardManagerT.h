#pragma once

#include "gui/controls/AddClipboardButtons.h"
#include "gui/window/MWindows.h"
#include "io/MClipboard.h"
#include "io/xml/MXMLDocument.h"
#include "values/MLive.h"

// Copies a live record to the clipboard and pastes it from there, also between plugins and programs. It travels as the
// document that it stores itself into. Like its record it is a handle, which needn't be kept.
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

    void Copy() const
    {
        MXMLElement element(elementName);
        Record saved = *record;
        store(saved, MXMLDocument::Save(element));
        MWindows::Get().GetClipboard().SetDocument(format, element);
    }

    // Loads into a new record, which then takes the old one's place. Raises, and has changed nothing, when the
    // clipboard has no such document.
    void Paste() const
    {
        MXMLElement element = MWindows::Get().GetClipboard().GetDocument(format);
        Record loaded{};
        store(loaded, MXMLDocument::Load(element));
        record.Set(loaded);
    }

    void CreateCaptionButtons(MControl& owner) const
    {
        AddClipboardButtons(
            owner, [manager = *this] { manager.Copy(); }, [manager = *this] { manager.Paste(); });
    }

private:
    MLive<Record> record;
    MString format, elementName;
    Store store;
};
