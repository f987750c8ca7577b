#include "platform/Identifiers.h"

#include <mutex>
#include <optional>
#include <random>

#include "platform/Settings.h"

namespace {

// Random numbers of a thread's own, started from the system's source; none where that fails.
std::optional<std::mt19937_64> MakeGenerator() {
  try {
    std::random_device source;
    std::seed_seq seed{source(), source(), source(), source(), source(), source(), source(), source()};
    return std::mt19937_64(seed);
  } catch (const std::exception&) {
    return std::nullopt;
  }
}

class IdText {
public:
  void Add(char character) { m_text[m_length++] = QLatin1Char(character); }
  void AddHex(std::uint32_t value, int digits) {
    while (digits < 8 && value >> 4 * digits != 0) ++digits;
    while (digits-- > 0) Add("0123456789ABCDEF"[value >> 4 * digits & 0xF]);
  }
  QString Take() const { return QString(m_text, m_length); }

private:
  QChar m_text[38];
  int m_length = 0;
};

}  // namespace

QString MakeObjectId() {
  thread_local std::optional<std::mt19937_64> generator = MakeGenerator();
  if (!generator) return NextGlobalObjectId();
  const std::uint64_t high = (*generator)(), low = (*generator)();
  IdText text;
  text.Add('{');
  text.AddHex(static_cast<std::uint32_t>(high >> 32), 4);
  text.Add('-');
  text.AddHex(high >> 16 & 0xFFFF, 4);
  text.Add('-');
  // Version and variant mark it as a random identifier.
  text.AddHex((high & 0x0FFF) | 0x4000, 4);
  text.Add('-');
  text.AddHex((low >> 48 & 0x3FFF) | 0x8000, 4);
  text.Add('-');
  text.AddHex(low >> 32 & 0xFFFF, 4);
  text.AddHex(static_cast<std::uint32_t>(low), 8);
  text.Add('}');
  return text.Take();
}

QString NextGlobalObjectId() {
  static std::mutex mutex;
  const std::scoped_lock lock(mutex);
  const QString key = QStringLiteral("General/GlobalObjectID");
  static int counter = UserConfiguration().value(key).toInt();
  const QString id = QString::number(++counter);
  ChangeConfiguration([&](QSettings& file) { file.setValue(key, counter); });
  return id;
}
