#pragma once

#include <QMessageBox>

// Pages, layers and files may have any name. The toolkit takes one that looks like HTML for that, and reads
// the files that it tells of: these show every text as it is written.

void ShowMessage(QWidget* parent, const QString& title, const QString& message,
                 QMessageBox::Icon icon = QMessageBox::Warning);

// `usual` is what the Enter key answers.
QMessageBox::StandardButton Ask(QWidget* parent, const QString& title, const QString& question,
                                QMessageBox::StandardButton usual,
                                QMessageBox::StandardButtons answers = QMessageBox::Yes | QMessageBox::No);

// Tool tips can't be told that a text is plain.
QString ToolTipOf(const QString& name);
