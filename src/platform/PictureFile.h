#pragma once

#include <memory>

#include "platform/Geometry.h"
#include "platform/Picture.h"

// The picture of a file's bytes, for painting with so many device pixels for each of its own: photos are
// halved as often as that allows, which makes them much faster to read, and metafiles are painted as large.
// Turned upright as the camera says. Null for what is no picture; `reason` then says why.
Picture DecodePicture(const QByteArray& file, double scale = 1, QString* reason = nullptr);
// Whether a file is made of pixels, whatever it is called. A drawing could name other files.
bool HoldsPixels(const QByteArray& file);
// By how many halvings a picture gets as small as it is shown, and no smaller; and a scale that asks for just
// so many.
int HalvingsFor(double scale);
inline double ScaleFor(int halvings) { return 0.75 / (1 << halvings); }

// A picture as a file: its name, as documents store it, and its bytes, which never change and are never
// altered. From the first look on, the file itself is needed no more: whatever becomes of it, what was read
// counts. Copies share everything, on any thread.
class PictureFile {
public:
  PictureFile() = default;
  // As a document names it: it lies in a library, or documents give it its bytes. Whoever wrote the document
  // doesn't choose among the files of its reader.
  PictureFile(const QString& stored);
  // What somebody chose, from any folder.
  static PictureFile At(const QString& path);
  PictureFile(const QString& name, const QByteArray& bytes);
  // A PNG file of these pixels. Its bytes take their time, so they are made when somebody asks for them.
  PictureFile(const QString& name, const QImage& pixels);
  // As documents carry it. It is taken apart when somebody looks.
  static PictureFile FromText(const QByteArray& base64);

  PictureFile& operator=(const QString& stored) { return *this = PictureFile(stored); }
  // The same name and the same bytes.
  bool operator==(const PictureFile& other) const;

  const QString& Name() const { return m_name; }
  bool IsEmpty() const { return m_name.isEmpty(); }
  // On the disk; empty for what lies nowhere.
  QString Path() const;
  bool HasEnding(const char* ending) const;
  // The last three letters of the name tell.
  bool IsMetafile() const { return HasEnding("emf") || HasEnding("wmf"); }

  // Empty when the file is gone.
  QByteArray Bytes() const;
  // Reads the file unless that was done; tells whether it was there.
  bool Read() const { return Get(); }
  bool IsLost() const { return !IsEmpty() && !Read(); }
  // Tells files apart by their bytes.
  QByteArray Hash() const;
  // Base64, made once.
  QByteArray Text() const;
  // Whether documents carry it: not what comes with the program, nor what lies on the disk and is no picture.
  // Nobody means to give that away.
  bool GoesAlong() const;
  // Keeps its name.
  void TakeBytesOf(const PictureFile& other) { m_source = other.m_source; }

  // Of the picture, in pixels; for a drawing its true size in page units. {0, 0} for what is no picture.
  Point Size() const;
  // Whether every pixel hides what lies below.
  bool IsOpaque() const;
  // Decoded for painting with so many device pixels for each of its own, and kept as long as there is room.
  // Null for what is no picture.
  Picture Load(double scale = 1) const;

private:
  class Content;
  struct Source;

  const Content* Get() const;

  QString m_name;
  std::shared_ptr<Source> m_source;
};
