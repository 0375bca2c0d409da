#pragma once

// Multiply a block by a symmetric window that is 0 at both ends. Fewer than three values stay as they are.
void ApplyHannWindow(float* buffer, int count);
void ApplyBlackmanWindow(float* buffer, int count);
void ApplyBartlettWindow(float* buffer, int count);
