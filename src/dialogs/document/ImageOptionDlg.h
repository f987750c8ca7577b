#pragma once

#include "interchange/PagePicture.h"

class QWidget;

// What part of the page becomes a picture, and how large. False when the user gives up.
bool RunImageOptionDlg(QWidget* parent, const Page& page, const PageSetup& setup, const QString& path,
                       PictureOptions& options);
