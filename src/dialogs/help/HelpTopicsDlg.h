#pragma once

#include <vector>

#include <QString>

class QWidget;

// What one command does and where it is found.
struct HelpTopic {
  QString command;
  QString prompt;
  QString menu;
  QString key;
};

// A list that is searched for what the user wants to do.
void ShowHelpTopics(QWidget* parent, const std::vector<HelpTopic>& topics);
