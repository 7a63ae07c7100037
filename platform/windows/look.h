#pragma once

// How all windows look. Their colours and measures stand here, and what is drawn in look.cpp.
//
// White cards lie on a light ground. One blue leads: where the focus is, what Enter presses, what
// is ticked. Dark red is left to computed values and to what has faults. The palette is the
// program's own, so that the windows are the same on a light and on a dark desktop.
namespace windows::look {

inline constexpr unsigned Ground = 0xe9ecf1;
inline constexpr unsigned Rule = 0xd3d8e0;  // around cards and what cannot be used
inline constexpr unsigned Edge = 0xa3adbb;  // around what can be typed, ticked or pressed
inline constexpr unsigned Ink = 0x000000;   // texts
inline constexpr unsigned Quiet = 0x566070; // headings over columns, descriptions
inline constexpr unsigned Unusable = 0x767676;
inline constexpr unsigned Accent = 0x1f5fa8;  // the one blue
inline constexpr unsigned Chosen = 0xcfe0f3;  // selected rows and characters
inline constexpr unsigned Entered = 0xfff3c4; // a field that the focus has just reached
inline constexpr unsigned Refused = 0xffbebe; // a field that has just refused a key
inline constexpr unsigned Computed = 0xe0e0e0;
inline constexpr unsigned DarkRed = 0x800000;

// Room and sizes in quarters of a line of text: they grow with the font.
int units(double count);

// Gives the program this look.
void apply();

} // namespace windows::look
