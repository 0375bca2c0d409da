#pragma once

#include "io/MClipboard.h"

#include <optional>

// A clipboard that no other program sees.
class MMemoryClipboard final : public MClipboard {
public:
    void SetText(const MString& newText) override;
    MString GetText() override;
    void SetData(const MString& newFormat, const MData& newBytes) override;
    MData GetData(const MString& wantedFormat) override;

private:
    std::optional<MString> text;
    MString format;
    MData bytes;
};
