// From world to world.
#include <fstream>

#include "engine/core/Log.h"
#include "engine/core/Time.h"
#include "framework/vornaletapp/project/BackButtonController.h"
#include "modules/Jiggum/Game.h"
#include "toolkit/pictures/Screenshot.h"

using namespace engine;

namespace Jiggum {

// ShowTitle() reads this counter and OpenGift() raises it, so both have to use the same name.
static const std::string kGiftCounter = "CounterPhotoImportButtonShown";

// Pictures and worldIds_ have the same order. OnWorldChosen() and OnWorldRemoved() take the index
// in the grid as an index into worldIds_.
void Game::ShowWorlds() {
  worldIds_ = worlds_.ListWorlds();
  std::vector<std::string> pictures;
  for (int64_t id : worldIds_) pictures.push_back(worlds_.WorldScreenshotPath(id));
  m_Hud->SetActive(false);
  m_WorldGrid->Show(pictures);
}

void Game::OnWorldChosen(int index) {
  if (index == PictureGrid::kNew)
    EnterNewWorld();
  else
    OpenWorld(worldIds_.at(static_cast<size_t>(index)));
}

void Game::OnWorldRemoved(int index, bool confirmed) {
  PlaySound(confirmed ? kDelete : kSurprise);
  if (!confirmed) return;
  // at() throws for a bad index before anything is removed or erased.
  worlds_.RemoveWorld(worldIds_.at(static_cast<size_t>(index)));
  worldIds_.erase(worldIds_.begin() + index);
}

// The first world teaches; later ones are another each time.
void Game::EnterNewWorld() {
  const bool teaches = !visits_->HasShownTutorial();
  Ref<PremadeWorld> premade = m_TutorialWorld;
  // The count is read before this world is added to it. With three worlds, a count of 1 gives (1 +
  // 3 - 1) % 3 = 0 and a count of 4 gives 0 again; adding the size first keeps a count of 0 from
  // going below zero. Without any premade world the tutorial's is used.
  if (!teaches && !m_PremadeWorlds.empty())
    premade =
        m_PremadeWorlds[(static_cast<size_t>(visits_->CreatedWorldsCount()) + m_PremadeWorlds.size() - 1) %
                        m_PremadeWorlds.size()];
  visits_->CountCreatedWorld();
  OpenWorld(worlds_.NewId(), premade);
  if (!teaches) return;
  visits_->SetHasShownTutorial();
  tutorial_.Begin();
}

void Game::OpenWorld(int64_t id, const Ref<PremadeWorld>& premade) {
  world_ = std::make_unique<World>(worlds_.WorldPath(id), id);
  m_WorldGrid->Hide();
  m_Title->SetActive(false);
  m_Hud->SetActive(true);
  camera_.Begin(ItsCamera(), world_->CameraPosition, world_->ZoomedOut);
  if (premade) premade->BuildIn(*world_);
  // After BuildIn(), so that the characters meet the finished ground.
  world_->characters.FindRoom(Here());
  EnterRealm();
  if (premade)
    for (Cell cell : premade->Eyes()) eyes_.Wake(cell);
  ChooseType(m_Choices.empty() ? CompoundType(JellyType::Red) : CompoundType(m_Choices[0].type));
  SetMode(Mode::Draw);
  ShowTools();
  // Otherwise a new world would not be written before the next Save().
  if (world_->IsNew()) Save();
}

void Game::LeaveGame() {
  if (!world_ || switchTime_ >= 0) return;
  // What a second finger holds stays in this world.
  if (carried_) DropObject(carriedAt_);
  // Dropped before Save(), so that the held jelly is written with the world.
  if (held_) DropHeld();
  inventory_.SetOpen(false);
  tutorial_.AbortTutorial();
  // The picture needs world_ for its file name, so it has to be taken before the reset below.
  SaveScreenshot();
  Save();
  // All that may still refer to something in the world is let go before reset() destroys it.
  selected_ = dragged_ = nullptr;
  touched_ = nullptr;
  hold_ = Hold::kNothing;
  view_.Forget();
  particles_.StopAllParticleEffects();
  eyes_ = {};
  world_.reset();
  PlaySound(kTool);
  ShowWorlds();
}

void Game::SaveScreenshot() {
  static constexpr int kSize = 256;
  // Tools, frame and inventory stay out of the picture; the next PaintFront() brings them back. A
  // picture that can't be written is only logged, and leaving goes on.
  ClearOverlay();
  const std::string file = worlds_.WorldScreenshotPath(world_->Id());
  const Ref<Texture> picture = Pictures::TakeScreenshot(kSize);
  if (!picture || !(std::ofstream(file, std::ios::binary) << picture->EncodePng()))
    Log::Error("[Jiggum] " + file + " can't be written.");
}

void Game::Save() {
  if (!world_) return;
  lastSave_ = Time::Now();
  world_->CameraPosition = camera_.Position();
  world_->ZoomedOut = camera_.ZoomedOut();
  try {
    world_->Save();
    found_->Save();
    // Last in the try block: if a save throws, no section is released, and what isn't written yet
    // stays in memory. The game goes on after the error.
    ReleaseFarSections();
  } catch (const std::exception& problem) {
    Log::Error(std::string("[Jiggum] The world can't be saved now: ") + problem.what());
  }
}

// While nobody holds anything that may lie in them.
void Game::ReleaseFarSections() {
  static constexpr float kNear = 48;
  if (hold_ != Hold::kNothing || touched_) return;
  const Rect near = Grown(camera_.GetFrustum(), kNear);
  for (Realm* realm : {&Here(), &world_->NotCurrentRealm()}) realm->sections.ReleaseSectionsOutsideOf(near);
}

void Game::OnPause(bool paused) {
  if (paused)
    Save();
  else
    music_.ReadSetting();
}

// --- The title, and the back key

void Game::OnDestroy() {
  VornaletApp::BackButtonController::LeaveKeyToModule(false);
  Save();
}

void Game::ShowTitle(bool show) {
  PlaySound(kTool, show ? 0.8f : 1.2f);
  m_Title->SetActive(show);
  if (!show) return;
  // A present waits there, once.
  const bool gift = m_GiftWorld && !worldIds_.empty() && visits_->HasShownTutorial() &&
                    visits_->GetCounterValue(kGiftCounter) == 0;
  m_Gift->SetActive(gift);
  m_PlayButton->SetActive(!gift);
}

void Game::OpenGift() {
  if (world_ || worldIds_.empty()) return;
  // Counted before the photo is placed, so the present is used up even if the placing is given up.
  visits_->IncrementCounter(kGiftCounter);
  OpenWorld(worldIds_[0]);
  m_PhotoBooth->OpenPhotoPlacement(m_GiftWorld->Area());
}

// Each press goes back one step: from the title to the project, from the grid to the title, out of
// a mode, out of the inside realm, and at last out of the world.
void Game::OnBackKey() {
  if (!world_) return m_Title->IsActive() ? NavigateToProject() : ShowTitle(true);
  if (mode_ == Mode::CharacterControl || mode_ == Mode::Photo) return CloseMode();
  if (Here().Id == Realm::kInside) return GoOutside();
  LeaveGame();
}

}  // namespace Jiggum
