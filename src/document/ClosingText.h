#pragma once

#include "document/FieldTable.h"

// The text behind the last object of a native file, with the fields that its plain records do not give back:
//
//   [Tavorin fields]
//   page=0 pageColor=13434879
//   object=3 lineCap=1 cornerHandles=10.5,20,110.5,20,10.5,80,110.5,80
//
// Pages and objects are named by their place in the file. Readers of the plain format take the file four
// bytes at a time here and pass over what is no kind of object: so the text is ASCII, without a zero, and
// padded with blanks to a multiple of four. A file that needs no such field has no such text.
class ClosingTextWriter {
public:
  // Adds the fields in which the value differs from what the plain record gave back.
  template <class Base>
  void Add(const char* owner, int place, std::initializer_list<std::span<const FieldRow<Base>>> tables,
           const Base& value, const Base& readBack) {
    bool isNamed = false;
    for (const std::span<const FieldRow<Base>> rows : tables) {
      for (const FieldRow<Base>& row : rows) {
        if (row.isSame(value, readBack)) continue;
        if (!std::exchange(isNamed, true)) Name(owner, place);
        m_text.append(' ').append(row.name).append('=');
        row.write(value, m_text);
      }
    }
  }

  // The text as the file takes it; empty when there is nothing to say.
  QByteArray Finish();

private:
  void Name(const char* owner, int place);

  QByteArray m_text;
};

// Takes the text apart again.
class ClosingTextReader {
public:
  explicit ClosingTextReader(QByteArrayView text) : m_rest(text) {}

  static bool StartsAt(QByteArrayView bytes);

  // False at the end.
  bool Next();
  // The word just read. What a "page" or "object" word names owns the fields that follow.
  QByteArrayView Name() const { return m_name; }
  QByteArrayView Value() const { return m_value; }

private:
  QByteArrayView m_rest;
  QByteArrayView m_name;
  QByteArrayView m_value;
};
