#pragma once

#include "core/files/MFileTypeFilter.h"
#include "presets/MProgress.h"

#include <memory>
#include <optional>

// How preset commands talk to the user. The texts are translated, and plain: they hold names and paths, no markup.
class MPresetDialogs {
public:
    struct FileRequest {
        enum class Purpose { Open, Save }; // saving asks before it overwrites

        Purpose purpose;
        MString title;
        MFileTypeFilter type;
        MString stateName; // the name under which the dialog remembers its folder and size
    };

    // These give nothing, or false, when the user cancels.
    virtual std::optional<MString> AskText(const MString& prompt, const MString& proposal) = 0;
    virtual bool AskQuestion(const MString& question) = 0;
    virtual std::optional<MString> ChooseFile(const FileRequest& request) = 0;

    virtual void ShowError(const MString& message) = 0;
    virtual void ShowInformation(const MString& message) = 0;
    virtual std::unique_ptr<MProgress> ShowProgress(const MProgress::Setup& setup) = 0;

    // Runs the body and returns its result. If it raises, shows the error and returns an empty result.
    template <typename Body>
    auto ShowErrorsOf(Body&& body) -> decltype(body())
    {
        MString message;
        try {
            return body();
        } catch (const MException& error) {
            message = error.GetMessage();
        }
        ShowError(message);
        return decltype(body())();
    }

protected:
    ~MPresetDialogs() = default;
};
