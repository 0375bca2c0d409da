#pragma once

#include "io/MClipboard.h"
#include "platform/os/win32/WindowsHeader.h"

#include <atomic>

// The clipboard that all programs share. Each call has it open only while it runs.
class MWin32Clipboard final : public MClipboard {
public:
    // Windows takes contents only from a program that has opened the clipboard with a window.
    explicit MWin32Clipboard(const std::atomic<HWND>& owner)
        : owner(owner)
    {
    }

    void SetText(const MString& text) override;
    MString GetText() override;
    void SetData(const MString& format, const MData& bytes) override;
    MData GetData(const MString& format) override;

private:
    const std::atomic<HWND>& owner;
};
