#pragma once

#include <QString>

// Documents name pictorial fonts that this system lacks, and a substitute would show plain letters. Here each
// of their codes is the Unicode character of the same look.

bool IsSymbolFace(const QString& face);

// What a pictorial face shows for these codes; the codes themselves for every other face.
QString SymbolText(const QString& face, const QString& codes);
QString SymbolText(const QString& face, char16_t code);
