#include "controls/Looks.h"

#include <QApplication>
#include <QDockWidget>
#include <QPalette>
#include <QProxyStyle>
#include <QStyleFactory>
#include <QStyleOption>
#include <QToolTip>

#include "controls/Icons.h"
#include "platform/Settings.h"

namespace {

struct Look {
  int id;
  const char* style;
  QRgb window;
  QRgb base;  // of fields and lists
  QRgb text;
  QRgb highlight;
};

constexpr Look kLooks[] = {
    {2205, "Windows", 0xFFD4D0C8, 0xFFFFFFFF, 0xFF000000, 0xFF0A246A},
    {2206, "Fusion", 0xFFEFEDDE, 0xFFFFFFFF, 0xFF202020, 0xFF316AC5},
    {2207, "Fusion", 0xFFECE9D8, 0xFFFFFFFF, 0xFF000000, 0xFF316AC5},
    {2208, "Fusion", 0xFFDDE7F5, 0xFFFFFFFF, 0xFF10203A, 0xFF3D7BD0},
    {2209, "Fusion", 0xFFF4F4EE, 0xFFFFFFFF, 0xFF202020, 0xFF5C79B0},
    {2215, "Fusion", 0xFFD6E4F5, 0xFFFBFDFF, 0xFF15283F, 0xFF2F78C8},
    {2216, "Fusion", 0xFF2A2E32, 0xFF1B1E20, 0xFFFCFCFC, 0xFF2980B9},
    {2217, "Fusion", 0xFFE2E4E8, 0xFFFFFFFF, 0xFF2B2D31, 0xFF6B7685},
    {2218, "Fusion", 0xFFDDF0F0, 0xFFFFFFFF, 0xFF12302F, 0xFF178783},
    {2219, "Fusion", 0xFFF0F4FA, 0xFFFFFFFF, 0xFF1E2733, 0xFF2B7CD3},
};
// Stands for every other number. A dark desktop gets the black one instead.
constexpr Look kUsualLook{2210, "Fusion", 0xFFEFF0F1, 0xFFFFFFFF, 0xFF232629, 0xFF2980B9};
constexpr int kBlack = 2216;

const Look& LookOf(int id) {
  static const bool isDesktopDark = QGuiApplication::palette().window().color().lightness() < 128;
  const auto look = std::ranges::find(kLooks, id == kUsualLook.id && isDesktopDark ? kBlack : id, &Look::id);
  return look == std::end(kLooks) ? kUsualLook : *look;
}

QColor Mix(const QColor& from, const QColor& to, float share) {
  const auto mix = [share](float a, float b) { return a + (b - a) * share; };
  return QColor::fromRgbF(mix(from.redF(), to.redF()), mix(from.greenF(), to.greenF()),
                          mix(from.blueF(), to.blueF()));
}

QPalette PaletteOf(const Look& look) {
  const QColor window(look.window), base(look.base), text(look.text), highlight(look.highlight);
  QPalette palette(window, window);
  palette.setColor(QPalette::Base, base);
  palette.setColor(QPalette::AlternateBase, Mix(base, window, 0.5f));
  palette.setColor(QPalette::ToolTipBase, base);
  for (const auto role :
       {QPalette::WindowText, QPalette::Text, QPalette::ButtonText, QPalette::ToolTipText}) {
    palette.setColor(role, text);
    palette.setColor(QPalette::Disabled, role, Mix(window, text, 0.45f));
  }
  palette.setColor(QPalette::PlaceholderText, Mix(base, text, 0.5f));
  palette.setColor(QPalette::Highlight, highlight);
  palette.setColor(QPalette::Disabled, QPalette::Highlight, Mix(window, text, 0.2f));
  palette.setColor(QPalette::HighlightedText, Qt::white);
  palette.setColor(QPalette::Link, highlight);
  return palette;
}

// What the looks share, whatever the desktop and the version of the toolkit.
class SharedStyle : public QProxyStyle {
public:
  using QProxyStyle::QProxyStyle;

  // On some desktops one click opens a file. Here it marks what OK means, or the next click on the page.
  int styleHint(StyleHint hint, const QStyleOption* option, const QWidget* widget,
                QStyleHintReturn* more) const override {
    return hint == SH_ItemView_ActivateItemOnSingleClick ? 0
                                                         : QProxyStyle::styleHint(hint, option, widget, more);
  }

  // The toolkit's own pictures are too pale on some looks.
  QIcon standardIcon(StandardPixmap picture, const QStyleOption* option,
                     const QWidget* widget) const override {
    if (picture == SP_TitleBarCloseButton) return ThemeIcon(QStringLiteral("pane-close"));
    if (picture == SP_TitleBarNormalButton) return ThemeIcon(QStringLiteral("pane-float"));
    return QProxyStyle::standardIcon(picture, option, widget);
  }

  // Versions of the toolkit differ in the size of pictures in the title of a pane, and in the room for them.
  void drawControl(ControlElement element, const QStyleOption* option, QPainter* painter,
                   const QWidget* widget) const override {
    const auto* button = qstyleoption_cast<const QStyleOptionToolButton*>(option);
    const bool isInTitle = element == CE_ToolButtonLabel && button && widget &&
                           qobject_cast<const QDockWidget*>(widget->parentWidget());
    if (!isInTitle) return QProxyStyle::drawControl(element, option, painter, widget);
    QStyleOptionToolButton sized(*button);
    sized.iconSize = {12, 12};
    QProxyStyle::drawControl(element, &sized, painter, widget);
  }

  // Newer versions of the toolkit give a name all the room below its picture, and fill it when it is chosen.
  QRect subElementRect(SubElement element, const QStyleOption* option, const QWidget* widget) const override {
    const QRect room = QProxyStyle::subElementRect(element, option, widget);
    const bool isText = element == SE_ItemViewItemText || element == SE_ItemViewItemFocusRect;
    const auto* item = isText ? ItemWithNameBelow(option) : nullptr;
    if (!item) return room;
    if (item->text.isEmpty()) return {};
    const int margin = pixelMetric(PM_FocusFrameHMargin, option, widget) + 1;
    const int wrap = item->features & QStyleOptionViewItem::WrapText ? Qt::TextWordWrap : 0;
    const QRect name = item->fontMetrics.boundingRect(
        room.adjusted(margin, 0, -margin, 0),
        int(visualAlignment(item->direction, item->displayAlignment)) | wrap, item->text);
    return name.adjusted(-margin, 0, margin, 0) & room;
  }

  void drawPrimitive(PrimitiveElement element, const QStyleOption* option, QPainter* painter,
                     const QWidget* widget) const override {
    const auto* item = element == PE_PanelItemViewItem ? ItemWithNameBelow(option) : nullptr;
    if (!item || !(item->state & State_Selected))
      return QProxyStyle::drawPrimitive(element, option, painter, widget);
    QStyleOptionViewItem name(*item);
    name.rect = subElementRect(SE_ItemViewItemText, option, widget);
    name.showDecorationSelected = true;
    QProxyStyle::drawPrimitive(element, &name, painter, widget);
  }

private:
  static const QStyleOptionViewItem* ItemWithNameBelow(const QStyleOption* option) {
    const auto* item = qstyleoption_cast<const QStyleOptionViewItem*>(option);
    const bool isBelow =
        item && !item->showDecorationSelected && item->decorationPosition == QStyleOptionViewItem::Top;
    return isBelow ? item : nullptr;
  }
};

// Fusion edges its fields in a darker shade of the window, which nobody sees on a dark one. That edge is all
// for which it asks the window's colour there.
class LightEdges final : public SharedStyle {
public:
  using SharedStyle::SharedStyle;

  void drawPrimitive(PrimitiveElement element, const QStyleOption* option, QPainter* painter,
                     const QWidget* widget) const override {
    const auto draw = [&](const QStyleOption* edged) {
      QProxyStyle::drawPrimitive(element, edged, painter, widget);
    };
    const bool isButton = element == PE_IndicatorCheckBox || element == PE_IndicatorRadioButton;
    const bool isField = element == PE_FrameLineEdit || element == PE_Frame;
    const bool isDrawn = (isButton && DrawEdged<QStyleOptionButton>(option, draw)) ||
                         (isField && DrawEdged<QStyleOptionFrame>(option, draw));
    if (!isDrawn) SharedStyle::drawPrimitive(element, option, painter, widget);
  }

  void drawComplexControl(ComplexControl control, const QStyleOptionComplex* option, QPainter* painter,
                          const QWidget* widget) const override {
    const auto draw = [&](const QStyleOptionComplex* edged) {
      QProxyStyle::drawComplexControl(control, edged, painter, widget);
    };
    const bool isDrawn = (control == CC_SpinBox && DrawEdged<QStyleOptionSpinBox>(option, draw)) ||
                         (control == CC_ComboBox && DrawEdged<QStyleOptionComboBox>(option, draw));
    if (!isDrawn) draw(option);
  }

private:
  template <class Option, class Draw>
  static bool DrawEdged(const QStyleOption* option, Draw draw) {
    const auto* known = qstyleoption_cast<const Option*>(option);
    if (!known) return false;
    constexpr int kAsFusionDarkens = 140;  // percent
    Option edged(*known);
    const QColor edge = Mix(edged.palette.window().color(), edged.palette.text().color(), 0.5f);
    edged.palette.setColor(QPalette::Window, edge.lighter(kAsFusionDarkens));
    draw(&edged);
    return true;
  }
};

QStyle* StyleOf(const Look& look) {
  QStyle* style = QStyleFactory::create(QString::fromLatin1(look.style));
  const bool isDark = QColor(look.window).lightness() < 128;
  return isDark ? new LightEdges(style) : new SharedStyle(style);
}

}  // namespace

int CurrentLook() { return CurrentSettings().applicationLook; }

void ApplyLook() {
  const Look& look = LookOf(CurrentLook());
  QApplication::setStyle(StyleOf(look));
  const QPalette palette = PaletteOf(look);
  QApplication::setPalette(palette);
  QToolTip::setPalette(palette);
}

QString ChooseLook(int id) {
  ChangeSettings([id](Settings& settings) { settings.applicationLook = id; });
  ApplyLook();
  return StoreSettings();
}
