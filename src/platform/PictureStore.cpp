#include <mutex>
#include <unordered_map>

#include <QDateTime>
#include <QFileInfo>

#include "platform/LibraryFolders.h"
#include "platform/Picture.h"

namespace {

// Pictures of files, decoded once. Threads that ask for the same file wait for one another, others don't.
class PictureStore {
public:
  Picture Load(const QString& path) {
    const std::shared_ptr<Entry> entry = Find(path);
    const std::scoped_lock lock(entry->mutex);
    const QFileInfo file(path);
    const FileState state{file.lastModified(), file.size()};
    if (entry->isLoaded && entry->state == state) return entry->picture;
    entry->picture = Picture::Load(path);
    entry->state = state;
    entry->isLoaded = true;
    MakeRoom(path, static_cast<qint64>(entry->picture.Width()) * entry->picture.Height());
    return entry->picture;
  }

private:
  struct FileState {
    QDateTime modified;
    qint64 size = 0;

    bool operator==(const FileState&) const = default;
  };
  struct Entry {
    std::mutex mutex;
    bool isLoaded = false;
    FileState state;
    Picture picture;
  };
  struct Place {
    std::shared_ptr<Entry> entry = std::make_shared<Entry>();
    qint64 pixels = 0;
    std::uint64_t lastUse = 0;
  };

  std::shared_ptr<Entry> Find(const QString& path) {
    const std::scoped_lock lock(m_mutex);
    Place& place = m_places[path];
    place.lastUse = ++m_uses;
    return place.entry;
  }

  // Lets go of what was used longest ago, never of the newest.
  void MakeRoom(const QString& newest, qint64 pixels) {
    constexpr qint64 kMostPixels = 100'000'000;
    const std::scoped_lock lock(m_mutex);
    m_places[newest].pixels = pixels;
    qint64 all = 0;
    for (const auto& [path, place] : m_places) all += place.pixels;
    while (all > kMostPixels && m_places.size() > 1) {
      const auto oldest = std::ranges::min_element(m_places, {}, [&](const auto& item) {
        return item.first == newest ? m_uses + 1 : item.second.lastUse;
      });
      all -= oldest->second.pixels;
      m_places.erase(oldest);
    }
  }

  std::mutex m_mutex;
  std::unordered_map<QString, Place> m_places;
  std::uint64_t m_uses = 0;
};

}  // namespace

Picture Picture::LoadStored(const QString& stored) {
  static PictureStore store;
  const QString path = FindStoredFile(stored);
  return path.isEmpty() ? Picture() : store.Load(path);
}
