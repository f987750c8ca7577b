#pragma once

class QWidget;

// Turning the wheel over a pane scrolls it: it changes a value only where the user has gone into the field.
void GuardFromWheel(QWidget& field);
