/*
 * Shows the saved worlds as pages of tiles to leaf through, open or delete. files_ is the one list
 * behind it all: pages, dots and buttons are worked out from it and currentPage_. LoadPage builds
 * the next page beside the screen, MoveToCenter slides it in and destroys the old one, and only
 * then are its images loaded. Deleting takes a file out of the list and fills the gap from the
 * following page.
 */
#include "modules/Gizmoro/title/GridManager.h"

#include <algorithm>

#include "engine/core/Fields.h"
#include "engine/core/Log.h"
#include "engine/core/Time.h"
#include "engine/scene/World.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/RectTransform.h"
#include "modules/Gizmoro/map/World.h"
#include "modules/Gizmoro/saves/WorldFile.h"
#include "modules/Gizmoro/title/LevelButton.h"
#include "toolkit/pictures/Popup.h"
#include "toolkit/screen/FadeQuad.h"

using namespace engine;

namespace Gizmoro {

constexpr float kPageWidth = 1900, kDotWidth = 34;

void GridManager::Fields(FieldVisitor& f) {
  f("tile", tile), f("newTile", newTile), f("dot", dot), f("dots", dots), f("nextButton", nextButton);
  f("previousButton", previousButton), f("deleteButton", deleteButton),
      f("deleteCancelButton", deleteCancelButton);
  f.Operation("NextPage", this, &GridManager::NextPage);
  f.Operation("PreviousPage", this, &GridManager::PreviousPage);
  f.Operation("ToggleDeleteMode", this, &GridManager::ToggleDeleteMode);
}

// Narrow screens keep room at both sides for the buttons.
void GridManager::Fit() {
  constexpr float kWidth = 860, kBeside = 300;
  // A parent 730 wide leaves 430 and gives a scale of 0.5; wide ones stay at 1.
  float room = RectTransform::Of(Owner().Parent())->GetRect().width - kBeside;
  Owner().SetLocalScale(std::min(1.f, room / kWidth));
}

void GridManager::OnStart() {
  Fit();
  files_ = WorldFile::List();
  // One entry more than there are files, so the first slot of the first page is for a new world.
  files_.insert(files_.begin(), "");
  // The page last seen may be gone by now, if files have been deleted.
  currentPage_ = GameState::Instance().currentMenuPage;
  while (currentPage_ > 0 && !HasPage(currentPage_)) --currentPage_;
  // LoadPage goes one page on, so it has to start from the one before: for page 2 this is 1.
  --currentPage_;
  LoadPage(true);
}

// --- Pages

static Vector2 Slot(int slot) {
  // Three to a row, counted from the top left: slot 4 is the middle of the second row, at (0,
  // -165).
  return {static_cast<float>(slot % 3) * 300 - 300, 120 - static_cast<float>(slot / 3) * 285};
}

GridManager::Page GridManager::MakePage(int number) {
  Page page;
  page.object = &RectTransform::Create("Page", &Owner())->Owner();
  // The last page may be shorter than kTiles.
  int first = FirstOf(number), end = std::min(first + kTiles, static_cast<int>(files_.size()));
  for (int i = first; i < end; ++i) AddTile(page, i - first, files_[static_cast<size_t>(i)]);
  return page;
}

Ref<LevelButton> GridManager::AddTile(Page& page, int slot, const std::string& file) {
  Ref<SceneObject> object = Instantiate(file.empty() ? newTile : tile, page.object.Get());
  Ref<LevelButton> button = object->Get<LevelButton>();
  button->Prepare(*this, file, Slot(slot));
  page.tiles.push_back(button);
  return button;
}

// One after the other.
Routine GridManager::LoadImages(std::vector<Ref<LevelButton>> tiles) {
  // The list is a copy, as this goes on over many frames. A tile can be deleted while its image
  // loads, so it is tested again after each wait.
  for (const Ref<LevelButton>& one : tiles) {
    if (one) one->LoadImage();
    while (one && !one->DidLoadImage()) co_await NextFrame();
  }
}

void GridManager::LoadPage(bool forward) {
  int next = currentPage_ + (forward ? 1 : -1);
  if (!CanSelectLevel() || !HasPage(next)) return;
  currentPage_ = next;
  Page incoming = MakePage(next);
  incoming.object->SetLocalPosition({forward ? kPageWidth : -kPageWidth, 0, 0});
  StartRoutine(MoveToCenter(incoming, forward));
  Refresh();
}

Routine GridManager::MoveToCenter(Page incoming, bool forward) {
  isScrolling_ = true;
  // The old loader would go on with tiles of the page that is about to be destroyed.
  StopRoutine("Images");
  // From here on page_ is the new page, so delete mode reaches its tiles and not those sliding
  // out.
  Page outgoing = std::exchange(page_, incoming);
  Vector3 away{forward ? -kPageWidth : kPageWidth, 0, 0};
  // Lerp covers only a share of what is left, so the loop ends within 1 unit and the exact place
  // is set afterwards. At 60 frames a second this takes about 42 frames.
  while (incoming.object->LocalPosition().Length() > 1) {
    float share = Clamp01(10 * Time::DeltaTime());
    incoming.object->SetLocalPosition(Lerp(incoming.object->LocalPosition(), {}, share));
    // There is none when the first page comes in.
    if (outgoing.object)
      outgoing.object->SetLocalPosition(Lerp(outgoing.object->LocalPosition(), away, share));
    co_await EndOfFrame();
  }
  incoming.object->SetLocalPosition({});
  if (outgoing.object) Destroy(outgoing.object);
  isScrolling_ = false;
  StartRoutine(LoadImages(incoming.tiles), "Images");
}

void GridManager::Refresh() {
  GameState::Instance().currentMenuPage = currentPage_;
  nextButton->Show(!deleteModeActive_ && HasPage(currentPage_ + 1));
  previousButton->Show(!deleteModeActive_ && currentPage_ > 0);
  deleteButton->Show(!deleteModeActive_ && files_.size() > 1);
  deleteCancelButton->Show(deleteModeActive_);
  // Rounds up: kTiles entries make one page, one more makes two. The old dots are destroyed at
  // once, since the loop below counts on an empty row, and a single page gets no dots.
  int pages = (static_cast<int>(files_.size()) - 1) / kTiles + 1;
  while (dots->ChildCount() > 0) DestroyNow(&dots->Child(0));
  for (int i = 0; pages > 1 && i < pages; ++i) {
    Ref<SceneObject> one = Instantiate(dot, dots.Get());
    RectTransform::Of(one.Get())->SetAnchoredPosition({static_cast<float>(i) * kDotWidth, 0});
    one->Get<Graphic>()->SetColor(Color(1, 1, 1, i == currentPage_ ? 1 : 0.45f));
  }
}

// The row of dots slides until the page's own is in the middle.
void GridManager::OnFrame() {
  Ref<RectTransform> row = RectTransform::Of(dots.Get());
  Vector2 at = row->AnchoredPosition();
  // Dots are kDotWidth apart, so for page 2 the row heads for x = -68.
  at.x = Lerp(at.x, -kDotWidth * static_cast<float>(currentPage_), Clamp01(20 * Time::DeltaTime()));
  row->SetAnchoredPosition(at);
}

// --- Deleting

void GridManager::ToggleDeleteMode() {
  if (CanSelectLevel()) SetDeleteMode(!deleteModeActive_);
}
void GridManager::SetDeleteMode(bool active) {
  deleteModeActive_ = active;
  for (const Ref<LevelButton>& one : page_.tiles) one->SetDeleteMode(deleteModeActive_);
  Refresh();
}

void GridManager::DeleteFile(LevelButton& button) {
  if (isScrolling_) return;
  Log::Info("Level button delete");
  Log::Info(button.File());
  Log::Info(WorldFile::Delete(button.File()) ? "Deleting " + button.File() : "Didnt exist");
  // File and tile leave their lists before the object is destroyed, so that SetDeleteMode, which
  // walks the tiles, doesn't meet it, and its Refresh counts the pages without it.
  std::erase(files_, button.File());
  std::erase_if(page_.tiles, [&button](const Ref<LevelButton>& one) { return one.Get() == &button; });
  Destroy(&button.Owner());
  SetDeleteMode(false);
  // With its last tile gone the page itself no longer exists, so the one before slides in.
  if (page_.tiles.empty())
    LoadPage(false);
  else
    ReloadFiles();
}

// The others close up, and one comes over from the next page.
void GridManager::ReloadFiles() {
  int slot = 0;
  for (const Ref<LevelButton>& one : page_.tiles) one->MoveIntoPlace(Slot(slot++));
  // files_ has already closed up, so this is the entry that was first on the next page: a page
  // that begins at 6 and keeps 5 tiles gets entry 11.
  size_t next = static_cast<size_t>(FirstOf(currentPage_) + slot);
  if (slot >= kTiles || next >= files_.size()) return;
  Ref<LevelButton> one = AddTile(page_, slot, files_[next]);
  one->Owner().SetLocalPosition({kPageWidth / 2, Slot(slot).y, 0});
  // Loaded directly, as the "Images" routine has its own list, made before this tile.
  one->LoadImage();
}

void GridManager::SelectLevel(const std::string& file) {
  if (!CanSelectLevel()) return;
  leaves_ = true;
  // The choice is left in GameState before the change of scene begins, as this object goes with
  // the old scene.
  GameState::Instance().levelToLoad = file;
  Toolkit::FadeQuad::Instance()->FadeOutTo("MainScene");
}

}  // namespace Gizmoro
