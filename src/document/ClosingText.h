#pragma once

#include "document/FieldTable.h"
#include "platform/PictureFile.h"

// The text behind the last object of a native file, with the fields that its plain records do not give back:
//
//   [Tavorin fields]
//   places=exact
//   page=0 pageColor=13434879
//   object=3 lineCap=1 cornerHandles=10.5,20,110.5,20,10.5,80,110.5,80
//
// Pages and objects are named by their place in the file. Readers of the plain format take the file four
// bytes at a time here and pass over what is no kind of object: so the text is ASCII, without a zero, and
// padded with blanks to a multiple of four. A file that needs no such field has no such text.
//
// Behind the fields follow the files of the pictures, each once. Objects name theirs by the hash:
//
//   object=5 pictures=2fd4e1c67a2d28fced849ee1bb76e7391b93eb12
//   [Tavorin pictures]
//   2fd4e1c67a2d28fced849ee1bb76e7391b93eb12=iVBORw0KGgo...

// The word "places" says that what follows tells places as objects do, not as records
// (records/StoredPlace.h).
constexpr char kExactPlaces[] = "places";

class ClosingTextWriter {
public:
  // A single word for the owner.
  void AddWord(const char* owner, int place, const char* name, const QByteArray& value) {
    Name(owner, place);
    m_text.append(' ').append(name).append('=').append(value);
  }

  // Adds the fields in which the value differs from what the plain record gave back.
  template <class Base>
  void Add(const char* owner, int place, std::initializer_list<std::span<const FieldRow<Base>>> tables,
           const Base& value, const Base& readBack) {
    for (const std::span<const FieldRow<Base>> rows : tables) {
      for (const FieldRow<Base>& row : rows) {
        if (row.isSame(value, readBack)) continue;
        Name(owner, place);
        m_text.append(' ').append(row.name).append('=');
        row.write(value, m_text);
      }
    }
  }

  // The text as the file takes it; empty when there is nothing to say.
  QByteArray Finish();
  // What follows it, piece by piece.
  static QByteArray PicturesHeading();
  static QByteArray PictureText(const PictureFile& file);

private:
  // Unless the last words were for the same.
  void Name(const char* owner, int place);

  QByteArray m_text;
  QByteArray m_named;
};

// Takes the text apart again.
class ClosingTextReader {
public:
  explicit ClosingTextReader(QByteArrayView text) : m_rest(text) {}

  // So many bytes tell whether the text starts there.
  static constexpr int kStartSize = 16;
  static bool StartsAt(QByteArrayView bytes);

  // False at the end.
  bool Next();
  // Whether the word just read belongs to the pictures' part: then its name is a hash.
  bool IsOfPictures() const { return m_isOfPictures; }
  // The word just read. What a "page" or "object" word names owns the fields that follow.
  QByteArrayView Name() const { return m_name; }
  QByteArrayView Value() const { return m_value; }

private:
  QByteArrayView m_rest;
  QByteArrayView m_name;
  QByteArrayView m_value;
  const char* m_nextBlank = nullptr;
  const char* m_nextLine = nullptr;
  bool m_isOfPictures = false;
};
