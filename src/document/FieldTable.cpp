#include "document/FieldTable.h"

namespace FieldText {
namespace {

template <class Number>
void Append(QByteArray& text, Number value) {
  char digits[64];
  // The shortest that reads back as the same number.
  text.append(digits, std::to_chars(digits, std::end(digits), value).ptr - digits);
}

}  // namespace

void PutNumber(QByteArray& text, float value) { Append(text, value); }
void PutNumber(QByteArray& text, double value) { Append(text, value); }
void PutNumber(QByteArray& text, qint64 value) { Append(text, value); }

}  // namespace FieldText
