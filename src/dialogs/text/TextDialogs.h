#pragma once

#include <QString>

class QComboBox;
class QWidget;

// The usual sizes; any other may be typed.
QComboBox* MakeTextSizeBox();
// 0 while the box is empty.
int TypedSize(const QComboBox& sizeBox);

// Small questions about texts. Each answers whether the user confirmed; else the value stays as it is.

bool ChooseFontFace(QWidget* parent, QString& face);
// Of the list or any other. An empty box counts as not confirmed.
bool ChooseTextSize(QWidget* parent, int& size);
