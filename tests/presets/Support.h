/*
 * Gives the preset tests a library in a real file, a preset client with one text as its setting,
 * and a user whose answers are prepared. Preset and Folder build XML that Fill writes straight to
 * the file, past the library; Describe turns what the library reads back into a short text to
 * compare. An Instance ties client, manager, dialogs and commands together, and further instances
 * in a test share the file but no memory. Callbacks of the scripted user let a test act while a
 * dialog or a progress is open.
 */
#pragma once

#include "core/files/MFile.h"
#include "core/files/MFilePath.h"
#include "io/MStdFileStream.h"
#include "io/ReadPatiently.h"
#include "io/xml/MXMLDocument.h"
#include "presets/MPresetCommands.h"
#include "tests/io/Support.h"
#include "tests/support/MTestUserData.h"

#include <deque>

inline void WriteFile(const MString& path, std::string_view bytes)
{
    MFile::CreatePath(ExtractFilePath(path));
    MStdFileStream file(path, MFileMode::Create);
    file.Write(bytes.data(), static_cast<int>(bytes.size()));
    file.Close();
}

inline std::string ReadFile(const MString& path)
{
    return GetBytes(MMemoryStream(ReadPatiently(path)));
}

// Describes a folder as "A=1 F(B=2)": its presets with their values, then its folders.
inline MString Describe(const MPresetFolder& folder)
{
    MString text;
    // GetName gives an unnamed preset a substitute text, so HasName is asked first and the name is
    // left empty here. The value comes from the contents, which makes compressed and plain presets
    // look the same.
    for (const MPreset& preset : folder.GetPresets())
        text += (preset.HasName() ? preset.GetName() : "") + "=" + preset.GetContents().GetAttribute("value") + " ";
    for (const MPresetFolder& inner : folder.GetFolders())
        text += inner.GetName() + "(" + Describe(inner) + ") ";
    text.Trim();
    return text;
}

// Answers dialogs with prepared texts and paths, and cancels when there are none left.
struct ScriptedUser : MPresetDialogs {
    // One queue for texts and files, so the entries have to stand in the order in which the
    // dialogs come up.
    std::deque<MString> answers;
    bool agrees = true;
    // The position of the progress from which it counts as cancelled; by default none is high
    // enough.
    int cancelsAt = INT32_MAX;
    std::function<void()> whileAsked = [] {}; // also at each step of a progress
    std::function<void(int milliseconds)> whileWaiting = [](int) {};

    std::vector<MString> proposals;
    int questions = 0;
    MString error, information;

    std::optional<MString> AskText(const MString&, const MString& proposal) override
    {
        proposals.push_back(proposal);
        // Runs before the answer is taken, so that a test can change the library, or the answers,
        // while the dialog is open.
        whileAsked();
        if (answers.empty())
            return std::nullopt;
        const MString answer = answers.front();
        answers.pop_front();
        return answer;
    }
    bool AskQuestion(const MString&) override
    {
        ++questions;
        whileAsked();
        return agrees;
    }
    // Shares the queue of AskText, and therefore leaves an empty entry in the proposals as well.
    std::optional<MString> ChooseFile(const FileRequest&) override { return AskText({}, {}); }
    // Only the last message is kept, so a test that expects none has to clear it first.
    void ShowError(const MString& message) override { error = message; }
    void ShowInformation(const MString& message) override { information = message; }

    struct Progress : MProgress {
        explicit Progress(ScriptedUser& user)
            : user(user)
        {
        }
        void SetText(const MString&) override { }
        void SetPosition(int newPosition) override
        {
            // Set before the callback, which may look at whether the progress is cancelled.
            position = newPosition;
            user.whileAsked();
        }
        bool IsCancelled() const override { return position >= user.cancelsAt; }
        void Wait(int milliseconds) override { user.whileWaiting(milliseconds); }

        ScriptedUser& user;
        // Below every limit a test may set, so that even a limit of 0 cancels only once the first
        // position has been reached.
        int position = -1;
    };
    std::unique_ptr<MProgress> ShowProgress(const MProgress::Setup&) override
    {
        return std::make_unique<Progress>(*this);
    }
};

// A preset client whose only setting is a text, together with a scripted user.
struct Instance : MPresetClient {
    explicit Instance(
        const MPresetKind& kind = { .typeName = "Test", .settingNames = { "value" }, .isExchanged = true })
        : manager(kind, *this)
    {
    }

    bool StorePreset(const MXMLDocument& preset) override
    {
        // Stands for a plugin that can't store its settings; the commands have to show the message
        // and leave the library alone.
        if (fails)
            throw MException("Failed.");
        preset.Store("value", value);
        return true;
    }
    MPreset Add(const MString& name, const MString& newValue)
    {
        value = newValue;
        // The result is used without a check, so this is for presets that are bound to be added.
        return *manager.AddPreset(library.Read(), name);
    }
    // Reads the file at each call, so a position refers to the library as it is now, including the
    // changes of other instances.
    MPreset GetPreset(int position) { return library.Read().CollectPresets().at(position); }
    MPresetFolder GetFolder(int index) { return library.Read().GetFolders().at(index); }
    // The member hides the free function of the same name, so the latter needs its scope here and
    // in the tests.
    MString Describe() { return ::Describe(library.Read()); }
    // The name of the current preset; "none" without one.
    MString GetCurrent()
    {
        const std::optional<MPreset> current = manager.FindCurrent(library.Read());
        return current ? current->GetName() : "none";
    }

    MString value;
    bool fails = false;
    // The order of the members matters, as they are constructed in it: the library refers into the
    // manager, and the commands use both the manager and the user.
    MPresetManager manager;
    MPresetLibrary& library = manager.library;
    ScriptedUser user;
    MPresetCommands commands{ manager, user };
};

// Bases are constructed from left to right, so the user data of the test is in place before the
// Instance, and is removed after it.
struct Presets : testing::Test, MTestUserData, Instance {
    // Replaces the whole file with plain, uncompressed presets, without any attributes on the
    // root.
    void Fill(const std::string& children) const { WriteFile(path, "<presets>" + children + "</presets>"); }

    const MString path = library.GetPath();
};

// Nothing is escaped: a test that needs special characters writes them as entities, and "more"
// takes further attributes as they are.
inline std::string Preset(const std::string& name, const std::string& value = "1", const std::string& more = {})
{
    return R"(<preset name=")" + name + R"(" value=")" + value + R"(" )" + more + "/>";
}

inline std::string Folder(const std::string& name, const std::string& children = {})
{
    // Folders have "Name" with a capital letter, presets "name" with a small one.
    return R"(<Directory Name=")" + name + R"(">)" + children + "</Directory>";
}
