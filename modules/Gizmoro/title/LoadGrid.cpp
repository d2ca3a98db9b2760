/*
 * Fills a list with one box for a new world and one for each saved file, in the order of
 * WorldFile::List. A tap on a box stores its file in GameState and goes to the menu scene;
 * ShowGridButton reveals a panel and hides itself.
 */
#include "modules/Gizmoro/title/LoadGrid.h"

#include "engine/core/Log.h"
#include "engine/scene/World.h"
#include "modules/Gizmoro/map/World.h"
#include "modules/Gizmoro/saves/WorldFile.h"
#include "toolkit/visit/Visit.h"

using namespace engine;

namespace Gizmoro {

void LoadGrid::OnStart() {
  AddBox("");
  for (const std::string& file : WorldFile::List()) AddBox(file);
}
void LoadGrid::AddBox(const std::string& file) {
  Ref<SceneObject> object = Instantiate(file.empty() ? newBox : box, &Owner());
  object->SetName("Child " + std::to_string(addedFiles++));
  object->GetBelow<LoadLevelButton>()->SetLevel(file);
}

void LoadLevelButton::SetLevel(const std::string& file) {
  file_ = file;
  // The box for a new world has no picture to read.
  if (!file.empty()) LoadImage();
}
void LoadLevelButton::OnClick() {
  Log::Info("Loading level: " + file_);
  // Must be set before the visit starts, since the choice travels through GameState; empty means a
  // new world.
  GameState::Instance().levelToLoad = file_;
  Toolkit::Visit::GoTo("MenuScene");
}

void ShowGridButton::Fields(FieldVisitor& f) {
  f("panel", panel);
  f.Operation("OnClick", this, &ShowGridButton::OnClick);
}
void ShowGridButton::OnClick() {
  panel->SetActive(true);
  Owner().SetActive(false);
}

}  // namespace Gizmoro
