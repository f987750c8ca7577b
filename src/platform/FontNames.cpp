#include "platform/FontNames.h"

#include <fontconfig/fontconfig.h>
#include <mutex>

#include <QFontDatabase>
#include <QSet>

#include "platform/Text.h"

namespace {

class FontNames {
public:
  FontNames() {
    for (const QString& family : QFontDatabase::families()) {
      m_installed.insert(family.toCaseFolded());
      m_installed.insert(WithoutMaker(family).toCaseFolded());
    }
  }

  // Nothing for a name that the system wasn't asked for, as too many were missing.
  std::optional<bool> IsInstalled(const QString& face) {
    constexpr qsizetype kMostMissing = 500, kLongestName = 200;
    if (face.size() > kLongestName) return {};
    const QString name = face.toCaseFolded();
    if (m_installed.contains(name)) return true;
    const std::scoped_lock lock(m_mutex);
    if (const auto known = m_others.constFind(name); known != m_others.constEnd()) return *known;
    if (m_others.size() >= kMostMissing) return {};
    return *m_others.insert(name, QFontDatabase::hasFamily(face));
  }

private:
  QSet<QString> m_installed;
  std::mutex m_mutex;
  // Other names for fonts, and those that nothing is known by.
  QHash<QString, bool> m_others;
};

std::optional<bool> Ask(const QString& face) {
  static FontNames names;
  return names.IsInstalled(face);
}

}  // namespace

void ChooseFontsAlike() {
  // Newer toolkits put coloured pictures in place of many signs, whatever fonts the text has for them.
  qputenv("QT_DISABLE_EMOJI_SEGMENTER", "1");
  constexpr char kRules[] = R"(<fontconfig>
    <selectfont><rejectfont><pattern>
      <patelt name="foundry"><string>urw</string></patelt>
      <patelt name="fontformat"><string>Type 1</string></patelt>
    </pattern></rejectfont></selectfont>
    <alias binding="same"><family>Verdana</family><accept><family>DejaVu Sans</family></accept></alias>
    <match><test name="family"><string>fantasy</string></test>
      <edit name="family" mode="prepend_first"><string>DejaVu Sans</string></edit></match>
  </fontconfig>)";
  FcConfig* fonts = FcInitLoadConfig();
  if (!fonts) return;
  if (FcConfigParseAndLoadFromMemory(fonts, reinterpret_cast<const FcChar8*>(kRules), FcTrue))
    FcConfigSetCurrent(fonts);
  FcConfigDestroy(fonts);
}

QStringList InstalledFonts() {
  QStringList fonts;
  for (const QString& family : QFontDatabase::families()) fonts += WithoutMaker(family);
  fonts.removeDuplicates();
  return fonts;
}

QString WithoutMaker(const QString& face) { return face.section(QLatin1String(" ["), 0, 0); }

bool IsFontInstalled(const QString& face) { return Ask(face).value_or(false); }

QString FaceToAskFor(const QString& face) { return Ask(face) ? face : Font().face; }
