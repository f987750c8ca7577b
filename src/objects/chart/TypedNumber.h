#pragma once

#include <optional>

#include <QString>

// Numbers as people write them: "2,400", "18,5", "1 250.40", "$5", "−3 °C". Whatever follows the number is
// ignored.
//
// With comma and point, the later one is the decimal sign. The same sign several times parts thousands, and
// so does a single comma before exactly three digits; any other is decimal.

// None for a text that begins with no number.
std::optional<float> TypedNumber(const QString& text);
// 0 without one.
float LeadingNumber(const QString& text);
// With two decimals, or as many as the value needs to come back the same.
QString NumberText(float value);
