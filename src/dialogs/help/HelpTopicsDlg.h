#pragma once

#include <vector>

#include <QString>

class QWidget;

// What one command does and where it is found, or what else there is to know.
struct HelpTopic {
  QString command;
  QString prompt;
  QString menu;
  QString key;
  // By which it is found, too.
  QString words = {};
};

// A list that is searched for what the user wants to do.
void ShowHelpTopics(QWidget* parent, const std::vector<HelpTopic>& topics);
