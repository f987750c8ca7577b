#include "dialogs/text/CharMap.h"

#include <QDialogButtonBox>
#include <QFileDialog>
#include <QGridLayout>
#include <QLabel>
#include <QListWidget>
#include <QPainter>
#include <QPushButton>

#include "controls/Messages.h"
#include "controls/NumberBox.h"
#include "dialogs/text/CharGrid.h"
#include "dialogs/text/TextDialogs.h"
#include "document/SymbolLibrary.h"
#include "platform/LibraryFolders.h"
#include "platform/PathBooleans.h"
#include "platform/PathRecords.h"
#include "platform/Settings.h"
#include "platform/Text.h"

namespace {

constexpr int kSampleSide = 96;

QStringList BuiltInSets() {
  return {QStringLiteral("Symbol"), QStringLiteral("Webdings"), QStringLiteral("Wingdings"),
          QStringLiteral("Wingdings 2"), QStringLiteral("Wingdings 3")};
}

// From its top left, as large as symbols are placed.
VectorPath OutlineOf(const SymbolCharacter& character) {
  const VectorPath letter =
      TextOutline({.face = character.face, .size = 100}, QString(QChar(character.code)), PointF{});
  // Records know only the alternate fill rule.
  VectorPath outline = UnitePaths({&letter, 1});
  const RectF bounds = outline.Bounds();
  outline.Translate(-bounds.x, -bounds.y);
  return outline;
}

}  // namespace

CXCharMap::CXCharMap(QWidget* parent)
    : QDialog(parent),
      m_grid(new CXCharGrid),
      m_sets(new QListWidget),
      m_sample(new QLabel),
      m_index(new NumberBox) {
  setWindowTitle(tr("Symbols"));
  m_sets->setObjectName(QStringLiteral("1095"));
  m_sets->setFixedWidth(170);
  m_sample->setObjectName(QStringLiteral("1008"));
  m_sample->setFixedSize(kSampleSide, kSampleSide);
  m_index->setObjectName(QStringLiteral("1133"));
  m_index->setAccessibleName(tr("Index:"));
  m_index->setDecimals(0);
  m_index->setRange(1, 999999);
  m_index->setToolTip(tr("The number of the next symbol that is saved"));
  const auto addButton = [this](const char* text, int id, void (CXCharMap::*run)()) {
    auto* button = new QPushButton(tr(text));
    button->setObjectName(QString::number(id));
    button->setAutoDefault(false);
    connect(button, &QPushButton::clicked, this, run);
    return button;
  };
  auto* save = addButton("Save", 1794, &CXCharMap::SaveSymbol);
  auto* buttons = new QDialogButtonBox(QDialogButtonBox::Ok | QDialogButtonBox::Cancel);
  QPushButton* ok = buttons->button(QDialogButtonBox::Ok);
  connect(buttons, &QDialogButtonBox::accepted, this, &QDialog::accept);
  connect(buttons, &QDialogButtonBox::rejected, this, &QDialog::reject);

  auto* layout = new QGridLayout(this);
  layout->addWidget(m_grid, 0, 0, 7, 1, Qt::AlignTop);
  layout->addWidget(new QLabel(tr("Symbol Set:")), 0, 1, 1, 2);
  layout->addWidget(m_sets, 1, 1, 1, 2);
  layout->addWidget(addButton("Add", 1432, &CXCharMap::AddSet), 2, 1);
  layout->addWidget(addButton("Remove", 1431, &CXCharMap::RemoveSet), 2, 2);
  layout->addWidget(new QLabel(tr("Selected Symbol:")), 3, 1, 1, 2);
  layout->addWidget(m_sample, 4, 1, 1, 2);
  layout->addWidget(new QLabel(tr("Index:")), 5, 1);
  layout->addWidget(m_index, 5, 2);
  layout->addWidget(save, 6, 2);
  layout->addWidget(buttons, 7, 0, 1, 3);

  const QStringList& own = CurrentSettings().symbolSets;
  m_sets->addItems(own.isEmpty() ? BuiltInSets() : own);
  connect(m_sets, &QListWidget::currentRowChanged, this, [this] {
    m_grid->SetGridFont(Face());
    ShowSample();
  });
  connect(m_grid, &CXCharGrid::Chosen, this, [=, this] {
    ok->setEnabled(true);
    save->setEnabled(true);
    ShowSample();
  });
  connect(m_grid, &CXCharGrid::Confirmed, this, &QDialog::accept);
  connect(this, &QDialog::accepted, this, &CXCharMap::StoreSets);
  ok->setEnabled(false);
  save->setEnabled(false);
  m_sets->setCurrentRow(0);
}

QString CXCharMap::Face() const { return m_sets->currentItem() ? m_sets->currentItem()->text() : QString(); }

void CXCharMap::ShowSample() {
  QPixmap sample(m_sample->size() * devicePixelRatioF());
  sample.setDevicePixelRatio(devicePixelRatioF());
  sample.fill(Qt::white);
  QPainter painter(&sample);
  painter.setRenderHint(QPainter::Antialiasing);
  if (m_grid->Character() && !Face().isEmpty())
    PaintCharacter(painter, QRectF(m_sample->rect()).adjusted(8, 8, -8, -8), Face(), m_grid->Character());
  m_sample->setPixmap(sample);
}

void CXCharMap::AddSet() {
  QString face = Face();
  if (!ChooseFontFace(this, face)) return;
  const QList<QListWidgetItem*> listed = m_sets->findItems(face, Qt::MatchFixedString);
  if (listed.isEmpty()) m_sets->addItem(face);
  m_sets->setCurrentItem(listed.isEmpty() ? m_sets->item(m_sets->count() - 1) : listed.first());
}

void CXCharMap::RemoveSet() {
  // Without any there would be nothing to choose from.
  if (m_sets->count() > 1) delete m_sets->currentItem();
}

void CXCharMap::StoreSets() const {
  QStringList sets;
  for (int i = 0; i < m_sets->count(); ++i) sets += m_sets->item(i)->text();
  ChangeSettings(
      [&](Settings& settings) { settings.symbolSets = sets == BuiltInSets() ? QStringList() : sets; });
  StoreSettings();
}

void CXCharMap::SaveSymbol() {
  if (m_file.isEmpty()) {
    const QString own = OwnLibraryFile(
        QStringLiteral("%1/%2.%3")
            .arg(QLatin1String(kSymbolLibrary), QLatin1String(kOwnSymbols), QLatin1String(kSymbolExtension)));
    m_file = QFileDialog::getSaveFileName(this, tr("Save"), own, tr("Symbols") + QStringLiteral(" (*.sbm)"),
                                          nullptr, QFileDialog::DontConfirmOverwrite);
    if (m_file.isEmpty()) return;
    if (QFileInfo(m_file).suffix().isEmpty()) m_file += QStringLiteral(".sbm");
  }
  // A number that is taken would hide the new symbol behind the old one.
  int id = static_cast<int>(m_index->value());
  if (ReadSymbolRecord(m_file, id)) id = GetMaxSymbolRecordId(m_file) + 1;
  const QString reason = AppendSymbolRecord(m_file, {id, OutlineOf({Face(), m_grid->Character()})});
  if (!reason.isEmpty()) {
    ShowMessage(this, windowTitle(), tr("The symbol can't be saved: %1").arg(reason));
    m_file.clear();
    return;
  }
  m_index->setValue(id + 1);
}

std::optional<SymbolCharacter> CXCharMap::Choose(QWidget* parent) {
  CXCharMap dialog(parent);
  if (dialog.exec() != Accepted) return {};
  const SymbolCharacter chosen{dialog.Face(), dialog.m_grid->Character()};
  return chosen.code && !chosen.face.isEmpty() ? std::optional(chosen) : std::nullopt;
}
