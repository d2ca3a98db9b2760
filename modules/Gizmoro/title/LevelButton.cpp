/*
 * Runs one world's tile: it glides to its place, loads its picture beside the frame and handles
 * taps. Load hands the reading and decoding to the thread pool and waits frame by frame; the
 * texture is then made in the routine. Taps go to the GridManager given by Prepare, which must
 * therefore run before the OnClick and OnDeleteClick defined here.
 */
#include "modules/Gizmoro/title/LevelButton.h"

#include <atomic>
#include <functional>
#include <memory>
#include <optional>

#include "engine/core/Fields.h"
#include "engine/core/Log.h"
#include "engine/core/Time.h"
#include "engine/render/ImageFile.h"
#include "engine/ui/RawImage.h"
#include "modules/Gizmoro/saves/WorldFile.h"
#include "modules/Gizmoro/title/GridManager.h"
#include "toolkit/threads/CustomThreadPool.h"

using namespace engine;

namespace Gizmoro {

void LevelButton::Fields(FieldVisitor& f) {
  f("picture", picture), f("spinner", spinner), f("deleteButton", deleteButton), f("armed", armed);
  f.Operation("OnClick", this, &LevelButton::OnClick);
  f.Operation("OnDeleteClick", this, &LevelButton::OnDeleteClick);
}

// Puts the tile at its place at once; a later MoveIntoPlace only changes place_, and OnFrame
// glides there.
void LevelButton::Prepare(GridManager& grid, const std::string& file, Vector2 place) {
  grid_ = &grid;
  file_ = file;
  place_ = place;
  Owner().SetLocalPosition(place);
  SetDeleteMode(false);
}

void LevelButton::OnFrame() {
  Vector3 place(place_);
  if (grid_ && !(Owner().LocalPosition() == place))
    Owner().SetLocalPosition(Lerp(Owner().LocalPosition(), place, 8 * Time::DeltaTime()));
}

namespace {

// Read and unpacked beside the frame.
struct Thumbnail {
  int width = 0, height = 0;
  std::vector<Color32> pixels;
  // Set last by Read: once it is true, the waiting routine may use the size and the pixels, which
  // the worker no longer touches.
  std::atomic<bool> isRead = false;
  void Read(const std::function<std::optional<std::string>()>& file);
};

void Thumbnail::Read(const std::function<std::optional<std::string>()>& file) {
  try {
    if (std::optional<std::string> bytes = file()) {
      ImageFile::ReadSize(*bytes, width, height);
      pixels = ImageFile::Decode(*bytes, width, height);
    }
  } catch (const std::exception& e) {
    // A picture that fails leaves pixels empty. The exception must not pass this point, or isRead
    // would stay false and Load would wait on.
    Log::Warning("The picture of a world can't be shown: " + std::string(e.what()));
  }
  isRead = true;
}

}  // namespace

void LevelButton::LoadImage() {
  // A tile without a picture counts as loaded at once, so nobody waits for it.
  didLoadImage_ = !picture;
  if (picture) StartRoutine(Load());
}

Routine LevelButton::Load() {
  if (spinner) spinner->SetActive(true);
  // Shared with the worker, so the buffer outlives whichever side ends first. The reader is
  // prepared here, before the job starts, and the job doesn't touch the tile.
  auto file = std::make_shared<Thumbnail>();
  Toolkit::CustomThreadPool::RunAsync(
      [file, read = WorldFile::PrepareToReadPicture(file_)] { file->Read(read); });
  while (!file->isRead) co_await NextFrame();
  if (spinner) spinner->SetActive(false);
  // True after a failure too: it says that loading is over, not that there is a picture.
  didLoadImage_ = true;
  if (file->pixels.empty()) co_return;
  Ref<Texture> texture = MakeAsset<Texture>(file->width, file->height);
  texture->SetPixels(0, 0, file->width, file->height, file->pixels.data());
  texture->Apply();
  picture->SetTexture(texture);
  picture->SetColor(Color::White());
}

void LevelButton::SetDeleteMode(bool active) {
  // The tile for a new world has no file and so can't be deleted. Each change of mode also disarms
  // the tile, so a half-made deletion isn't carried over.
  deleteModeOn_ = active && !file_.empty();
  if (deleteButton) deleteButton->SetActive(deleteModeOn_);
  if (armed) armed->SetActive(false);
}

void LevelButton::OnClick() {
  if (!deleteModeOn_) grid_->SelectLevel(file_);
}
void LevelButton::OnDeleteClick() {
  // The first tap shows armed, and a tap while it shows deletes.
  if (armed->ActiveSelf()) return grid_->DeleteFile(*this);
  armed->SetActive(true);
}

}  // namespace Gizmoro
