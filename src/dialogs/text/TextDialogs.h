#pragma once

#include <QString>

class QComboBox;
class QWidget;

// The usual sizes; any other may be typed.
QComboBox* MakeTextSizeBox();
// 0 while the box is empty.
int TypedSize(const QComboBox& sizeBox);
void ShowSize(QComboBox& sizeBox, int size);

// Small questions about texts. Each answers whether the user chose something, be it the same again: the texts
// that it is for may differ. Else the value stays as it is.

bool ChooseFontFace(QWidget* parent, QString& face);
// Of the list or any other.
bool ChooseTextSize(QWidget* parent, int& size);
