#include "platform/PictureCache.h"

#include <atomic>
#include <list>
#include <mutex>
#include <unordered_map>

namespace {

constexpr qint64 kMostBytes = 400 << 20;

struct KeyHash {
  size_t operator()(const PictureKey& key) const { return key.Hash(); }
};

class Cache {
public:
  Picture Get(const PictureKey& key, const std::function<Picture()>& make) {
    const std::shared_ptr<Entry> entry = Find(key);
    std::call_once(entry->once, [&] {
      entry->picture = make();
      Count(key, *entry);
      entry->isReady = true;
    });
    return entry->picture;
  }

  Picture FindReady(const PictureKey& key) {
    const std::scoped_lock lock(m_mutex);
    const auto found = m_entries.find(key);
    return found != m_entries.end() && found->second->isReady ? found->second->picture : Picture();
  }

private:
  struct Entry {
    std::once_flag once;
    Picture picture;
    std::atomic<bool> isReady = false;
    qint64 bytes = 0;
    std::list<PictureKey>::iterator use;
  };

  std::shared_ptr<Entry> Find(const PictureKey& key) {
    const std::scoped_lock lock(m_mutex);
    std::shared_ptr<Entry>& entry = m_entries[key];
    if (entry) {
      m_uses.splice(m_uses.begin(), m_uses, entry->use);
    } else {
      entry = std::make_shared<Entry>();
      m_uses.push_front(key);
      entry->use = m_uses.begin();
    }
    return entry;
  }

  void Count(const PictureKey& key, Entry& entry) {
    const std::scoped_lock lock(m_mutex);
    const auto found = m_entries.find(key);
    if (found == m_entries.end() || found->second.get() != &entry) return;
    // Each picture is kept in two forms of four bytes a pixel.
    entry.bytes = 8LL * entry.picture.Width() * entry.picture.Height();
    m_bytes += entry.bytes;
    while (m_bytes > kMostBytes && m_uses.size() > 1) {
      const auto last = m_entries.find(m_uses.back());
      m_bytes -= last->second->bytes;
      m_entries.erase(last);
      m_uses.pop_back();
    }
  }

  std::mutex m_mutex;
  std::unordered_map<PictureKey, std::shared_ptr<Entry>, KeyHash> m_entries;
  std::list<PictureKey> m_uses;  // the last used first
  qint64 m_bytes = 0;
};

Cache& SharedCache() {
  static Cache cache;
  return cache;
}

}  // namespace

PictureKey& PictureKey::AddBytes(const void* bytes, size_t size) {
  m_first = qHashBits(bytes, size, m_first);
  m_second = qHashBits(bytes, size, m_second ^ m_first);
  return *this;
}

PictureKey& PictureKey::Add(const VectorPath& path, Point origin) {
  const PointF from = ToFloat(origin);
  for (const PointF point : path.Points()) {
    const PointF at = point - from;
    AddBytes(&at, sizeof(at));
  }
  Add(path.Rule());
  return AddBytes(path.Types().data(), path.Types().size());
}

Picture CachedPicture(const PictureKey& key, const std::function<Picture()>& make) {
  return SharedCache().Get(key, make);
}

Picture KnownPicture(const PictureKey& key) { return SharedCache().FindReady(key); }
