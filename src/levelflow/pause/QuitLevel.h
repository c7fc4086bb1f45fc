#pragma once

class YmUILangText;

void QuitLevel(); // the player gives the running level up; all dialogs close
void ShowLevelName(YmUILangText& text);
