#pragma once

// In pixels.
struct MEditorSize {
    int width = 0;
    int height = 0;

    bool operator==(const MEditorSize&) const = default;
};
