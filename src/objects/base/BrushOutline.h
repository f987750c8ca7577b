#pragma once

#include <memory>

#include <QByteArray>

#include "platform/VectorPath.h"

// What a brush that is an outline lays along a line, or what a pattern of symbols repeats. All that show it
// share it; it never changes.
class BrushOutline {
public:
  BrushOutline() = default;
  // From the top left of its frame, which has that size. None for a path or a frame without extent, nor for a
  // path that lies elsewhere.
  BrushOutline(VectorPath path, float width, float height);
  // As documents carry it.
  explicit BrushOutline(const QByteArray& bytes);

  bool operator==(const BrushOutline& other) const;

  bool IsEmpty() const { return !m_content; }
  // Of one that is there.
  const VectorPath& Path() const { return m_content->path; }
  float Width() const { return m_content->width; }
  float Height() const { return m_content->height; }
  QByteArray Bytes() const;

private:
  struct Content {
    VectorPath path;
    float width;
    float height;
  };
  std::shared_ptr<const Content> m_content;
};
