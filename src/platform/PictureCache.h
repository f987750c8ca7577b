#pragma once

#include <functional>
#include <span>

#include "platform/Picture.h"
#include "platform/VectorPath.h"

// Names a picture by everything that it shows.
class PictureKey {
public:
  explicit PictureKey(const char* kind) { Add(std::string_view(kind)); }

  template <class Value>
  requires std::is_arithmetic_v<Value> || std::is_enum_v<Value> PictureKey& Add(Value value) {
    return AddBytes(&value, sizeof(Value));
  }
  PictureKey& Add(std::string_view text) { return AddBytes(text.data(), text.size()); }
  PictureKey& Add(const QString& text) {
    return AddBytes(text.utf16(), static_cast<size_t>(text.size()) * 2);
  }
  // The outline as it stands from a whole page unit on, so that an object that is moved keeps its pictures.
  PictureKey& Add(const VectorPath& path, Point origin);

  bool operator==(const PictureKey&) const = default;
  size_t Hash() const { return m_first; }

private:
  PictureKey& AddBytes(const void* bytes, size_t size);

  // Two hashes side by side: one alone could meet another picture's.
  size_t m_first = 0;
  size_t m_second = 0x9E3779B9;
};

// The picture of that key, made when nobody has it yet. Any number of threads may ask; while one makes a
// picture, others that want the same one wait for it. The least used pictures go when all together grow too
// large.
Picture CachedPicture(const PictureKey& key, const std::function<Picture()>& make);
// What CachedPicture has ready now; null otherwise.
Picture KnownPicture(const PictureKey& key);
