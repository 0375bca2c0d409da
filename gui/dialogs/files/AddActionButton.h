#pragma once

#include "gui/controls/MButton.h"

enum class MActionButtons { Normal, Small };

// One of the buttons below a directory tree or a file list.
MButton& AddActionButton(MLayout& row, MActionButtons look, const char* name, const char* text);
