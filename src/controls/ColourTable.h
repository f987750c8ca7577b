#pragma once

#include <array>

#include "platform/Colour.h"

struct NamedColour {
  ColorRef color;
  const char* name;
};

// The colours that every colour picker offers, in lines of eight.
inline constexpr std::array<NamedColour, 56> ColourTable{{
    {MakeColorRef(128, 0, 64), "Light Maroon"},
    {MakeColorRef(139, 0, 0), "Dark Red"},
    {MakeColorRef(255, 0, 0), "Red"},
    {MakeColorRef(255, 0, 128), "Deep Pink"},
    {MakeColorRef(255, 0, 255), "Magenta"},
    {MakeColorRef(255, 128, 192), "Pink"},
    {MakeColorRef(255, 128, 255), "Light Pink"},
    {MakeColorRef(255, 208, 232), "Very Light Pink"},
    {MakeColorRef(255, 140, 0), "Dark Orange"},
    {MakeColorRef(255, 165, 0), "Orange"},
    {MakeColorRef(255, 128, 128), "Light Salmon"},
    {MakeColorRef(255, 224, 160), "Light Orange"},
    {MakeColorRef(255, 215, 0), "Gold"},
    {MakeColorRef(255, 255, 0), "Yellow"},
    {MakeColorRef(255, 255, 128), "Desert Yellow"},
    {MakeColorRef(255, 255, 184), "Pale Yellow"},
    {MakeColorRef(0, 64, 0), "Dark Green"},
    {MakeColorRef(0, 64, 64), "Medium Green"},
    {MakeColorRef(0, 128, 0), "Green"},
    {MakeColorRef(0, 128, 64), "Dark Teal"},
    {MakeColorRef(128, 128, 0), "Olive"},
    {MakeColorRef(0, 128, 128), "Teal"},
    {MakeColorRef(64, 128, 128), "Turquoise"},
    {MakeColorRef(0, 255, 64), "Medium Spring Green"},
    {MakeColorRef(128, 255, 0), "Mint Green"},
    {MakeColorRef(0, 255, 0), "Lime"},
    {MakeColorRef(0, 255, 128), "Spring Green"},
    {MakeColorRef(152, 251, 152), "Pale Green"},
    {MakeColorRef(127, 255, 212), "Aquamarine"},
    {MakeColorRef(192, 220, 192), "Very Pale Green"},
    {MakeColorRef(64, 0, 64), "Deep Purple"},
    {MakeColorRef(128, 0, 128), "Purple"},
    {MakeColorRef(64, 0, 128), "Deep Violet"},
    {MakeColorRef(0, 0, 64), "Midnight Blue"},
    {MakeColorRef(0, 0, 160), "Dark Blue"},
    {MakeColorRef(0, 0, 128), "Navy"},
    {MakeColorRef(128, 0, 255), "Violet"},
    {MakeColorRef(0, 0, 255), "Blue"},
    {MakeColorRef(0, 64, 128), "Medium Blue"},
    {MakeColorRef(0, 128, 255), "Light Sky Blue"},
    {MakeColorRef(100, 149, 237), "Cornflower Blue"},
    {MakeColorRef(128, 128, 192), "Sky Blue"},
    {MakeColorRef(0, 128, 192), "Dark Cyan"},
    {MakeColorRef(128, 128, 255), "Medium Slate Blue"},
    {MakeColorRef(128, 255, 255), "Light Blue"},
    {MakeColorRef(0, 255, 255), "Cyan"},
    {MakeColorRef(176, 224, 230), "Powder Blue"},
    {MakeColorRef(224, 255, 255), "Light Cyan"},
    {MakeColorRef(0, 0, 0), "Black"},
    {MakeColorRef(128, 128, 128), "Gray"},
    {MakeColorRef(152, 152, 152), "Gray 40%"},
    {MakeColorRef(192, 192, 192), "Silver"},
    {MakeColorRef(211, 211, 211), "Light Gray"},
    {MakeColorRef(245, 245, 220), "Beige"},
    {MakeColorRef(255, 251, 240), "Floral White"},
    {MakeColorRef(255, 255, 255), "White"},
}};
