#pragma once

#include "data/compiler/forms/letters.h"
#include "data/compiler/forms/values.h"

// What the forms look like, in twips.
namespace data {

// At the left there is room for the holes of a folder.
constexpr int leftMargin = 850;
constexpr int rightMargin = 510;
constexpr int topMargin = 540;
constexpr int footMargin = 567;
constexpr int gap = 150;      // between blocks
constexpr int padding = 50;   // around a text
constexpr int lowerEdge = 70; // below a line of text

// The values: fixed by the print engine.
constexpr int characterWidth = 96;
constexpr int baseline = 123; // below the place of its field
constexpr int narrowest = 50; // letters of a long text, per cent
constexpr int rowStep = 200;  // of a list
constexpr int nameStep = 180; // in a block of administrators

constexpr int headHeight = 907;
constexpr int boxStep = 230;
constexpr int cellHeight = 390;
constexpr int captionLine = 130; // of a cell
constexpr int numberWidth = 270;
constexpr int amountWidth = amountCharacters * characterWidth + 2 * padding;
constexpr int accountNumberWidth = 420;
constexpr int columnWidth = numberWidth + amountWidth;
constexpr int levelStep = 90;

constexpr Letters captionLetters{130};
constexpr Letters totalLetters{130, Weight::Bold};
constexpr Letters smallLetters{112};
constexpr Letters numberLetters{112, Weight::Normal, 'C'};
constexpr Letters headLetters{112, Weight::Normal, 'D'};
constexpr Letters bandLetters{150, Weight::Bold};
constexpr Letters resultLetters{160, Weight::Bold};

constexpr int thin = 4; // of lines
constexpr int strong = 16;
inline const char *const white = "#fff";
inline const char *const light = "#ececec";
inline const char *const dark = "#d8d8d8";
inline const char *const black = "#000";

} // namespace data
