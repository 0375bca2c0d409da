#pragma once

// A key by the code that Windows gives it. Letters and digits are their upper-case characters: MKey('S').
enum class MKey : unsigned {
    None = 0,
    Backspace = 8,
    Tab = 9,
    Enter = 13,
    Shift = 16,
    Control = 17,
    Alt = 18,
    Escape = 27,
    Space = 32,
    PageUp = 33,
    PageDown = 34,
    End = 35,
    Home = 36,
    Left = 37,
    Up = 38,
    Right = 39,
    Down = 40,
    Print = 42,
    Insert = 45,
    Delete = 46,
    Help = 47,
    F1 = 112,
    F2 = 113,
};
