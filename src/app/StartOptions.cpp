#include "app/StartOptions.h"

#include <cstdio>
#include <cstdlib>
#include <string_view>

#include <QFile>

#include "platform/Version.h"

namespace {

constexpr const char* kHelp =
    "tavorin [file]           opens the document, or begins a new one\n"
    "tavorin --try [file]     ends as soon as the page is shown, to see whether the program starts\n"
    "tavorin --help\n"
    "tavorin --version";

void ExplainMissingDisplay(QtMsgType type, const QMessageLogContext& context, const QString& message) {
  if (type == QtFatalMsg) {
    std::fputs("Tavorin needs a graphical desktop: no display can be opened (DISPLAY, WAYLAND_DISPLAY).\n",
               stderr);
    std::_Exit(1);
  }
  // These say the same in the toolkit's words.
  if (!std::string_view(context.category ? context.category : "").starts_with("qt.qpa"))
    std::fprintf(stderr, "%s\n", qPrintable(message));
}

}  // namespace

StartOptions StartOptions::From(int argc, char** argv) {
  StartOptions options;
  for (int i = 1; i < argc; ++i) {
    const std::string_view word = argv[i];
    if (word == "--help" || word == "-h") options.answer = kHelp;
    if (word == "--version") options.answer = "Tavorin " + ProgramVersion().toStdString();
    if (word == "--try") options.endsWhenShown = true;
    if (!word.starts_with('-') && options.file.isEmpty()) options.file = QFile::decodeName(argv[i]);
  }
  return options;
}

MissingDisplay::MissingDisplay() { qInstallMessageHandler(ExplainMissingDisplay); }
MissingDisplay::~MissingDisplay() { qInstallMessageHandler(nullptr); }
