#pragma once
// A scene made in code, to play with until the app's own scenes are there.
void AddPlayground();
