#pragma once
// The restaurant's page in the developers' overlay.
#include <string>
#include <vector>

#include "framework/debug/overlay/DevUIPage.h"

namespace Rollmira {

void DrawDeveloperPage(MirelDebug::DevUIPage& page);

struct TestScene {
  std::string name, levelName;
  int levelIndex = 0;
};

namespace TestScenesGUI {
const std::vector<TestScene>& Scenes();
std::vector<std::string> GetTestSceneNamesAsList();
const TestScene* GetTestScene(int levelIndex);  // none: there is no such scene
}  // namespace TestScenesGUI

}  // namespace Rollmira
