/*
 * Shows one world as a button in the menu's grid. Prepare must come first, as it sets the grid
 * that both clicks report to; after that OnFrame slides the button to its place, and LoadImage
 * fetches the picture.
 */
#include "modules/Gizmoro/menu/LevelButton.h"

#include "engine/core/Fields.h"
#include "engine/core/Log.h"
#include "engine/core/Time.h"
#include "engine/device/Files.h"
#include "engine/ui/RawImage.h"
#include "modules/Gizmoro/menu/GridManager.h"

using namespace engine;

namespace Gizmoro {

void LevelButton::Fields(FieldVisitor& f) {
  f("picture", picture), f("spinner", spinner), f("deleteButton", deleteButton), f("armed", armed);
  f.Operation("OnClick", this, &LevelButton::OnClick);
  f.Operation("OnDeleteClick", this, &LevelButton::OnDeleteClick);
}

void LevelButton::Prepare(GridManager& grid, const std::string& file, Vector2 place) {
  grid_ = &grid;
  file_ = file;
  place_ = place;
  Owner().SetLocalPosition(place);
  SetDeleteMode(false);
}

void LevelButton::OnFrame() {
  Vector3 place(place_);
  // Covers a part of the remaining way in a frame, about 13% at 60 frames a second, so it slows
  // down as it arrives.
  if (!(Owner().LocalPosition() == place))
    Owner().SetLocalPosition(Lerp(Owner().LocalPosition(), place, 8 * Time::DeltaTime()));
}

void LevelButton::LoadImage() {
  if (!picture) return;
  // Hidden before the reading, so it also goes when the picture is missing or damaged.
  if (spinner) spinner->SetActive(false);
  try {
    std::optional<std::string> bytes = Files::Read(file_ + ".png");
    if (!bytes) return;
    picture->SetTexture(Texture::FromBytes(*bytes));
    picture->SetColor(Color::White());
  } catch (const std::exception& e) {
    Log::Warning("The picture of a world can't be shown: " + std::string(e.what()));
  }
}

void LevelButton::SetDeleteMode(bool active) {
  // A button without a file has nothing to delete.
  deleteModeOn_ = active && !file_.empty();
  if (deleteButton) deleteButton->SetActive(deleteModeOn_);
  if (armed) armed->SetActive(false);
}

void LevelButton::OnClick() {
  if (!deleteModeOn_) grid_->SelectLevel(file_);
}
void LevelButton::OnDeleteClick() {
  // The first tap arms, the second deletes; SetDeleteMode disarms again.
  if (armed->ActiveSelf()) return grid_->DeleteFile(*this);
  armed->SetActive(true);
}

}  // namespace Gizmoro
