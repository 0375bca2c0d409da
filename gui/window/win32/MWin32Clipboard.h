#pragma once

#include "io/MClipboard.h"

// The clipboard that all programs share. Each call has it open only while it runs.
class MWin32Clipboard final : public MClipboard {
public:
    void SetText(const MString& text) override;
    MString GetText() override;
    void SetData(const MString& format, const MData& bytes) override;
    MData GetData(const MString& format) override;
};
