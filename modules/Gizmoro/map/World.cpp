/*
 * Sets up the island and keeps its palette and current colour. The first call of World::Instance
 * creates the object, reads the scene's ColorSettings, builds the chunks and starts a delayed load
 * of a saved or new world. Colour changes go out through changedActiveColor, which UpdateColor
 * components follow to tint what they sit on.
 */
#include "modules/Gizmoro/map/World.h"

#include <algorithm>

#include "engine/core/Fields.h"
#include "engine/core/Log.h"
#include "engine/particles/ParticleSystem.h"
#include "engine/scene/World.h"
#include "engine/ui/Graphic.h"
#include "framework/play/navigation/SceneObjectUtil.h"
#include "modules/Gizmoro/game/LevelStart.h"
#include "modules/Gizmoro/saves/WorldFile.h"
#include "toolkit/visit/Visit.h"

using namespace engine;

namespace Gizmoro {

GameState& GameState::Instance() {
  static auto& state = *new Toolkit::PerVisit<GameState>;
  return *state;
}

void ColorSettings::Fields(FieldVisitor& f) {
  f("selectedColorOnStartup", selectedColorOnStartup), f("blockColors", blockColors);
  f("blockMaterial", blockMaterial), f("groundMaterial", groundMaterial);
}

Ref<World> World::Instance() {
  if (instance_) return instance_;
  instance_ = MirelNavigation::SceneObjectUtil::CreateGameObject("World")->Add<World>();
  // The instance must be set by now: building the chunks calls Instance() again, which would
  // otherwise create another world without end.
  instance_->InitWorld();
  return instance_;
}

void World::InitWorld() {
  Ref<ColorSettings> settings = engine::World::FindFirst<ColorSettings>();
  if (!settings) return Log::Error("The scene has no ColorSettings.");
  // Colours and materials come before the chunks, whose constructor takes the materials and whose
  // random ground is drawn in these colours.
  colors_ = settings->blockColors;
  blockMaterial = settings->blockMaterial;
  groundMaterial = settings->groundMaterial;
  chunks_ = std::make_unique<VoxelChunks>();
  chunks_->RandomGround();
  SetCurrentColor(settings->selectedColorOnStartup);
  StartRoutine(LoadSoon());
}

Routine World::LoadSoon() {
  co_await Seconds(0.5f);
  // Read after the wait, so a path set within that half second still counts.
  LoadWorld(GameState::Instance().levelToLoad);
}

// Most new worlds are empty; every fifth has something to begin with.
void World::LoadWorld(const std::string& path) {
  Ref<LevelStart> start = engine::World::FindFirst<LevelStart>();
  if (!path.empty()) {
    WorldFile::LoadWorld(path);
  } else {
    // With 3 levels started the number is 5 and the name newLevel1; with 4 it is 6 and the level
    // is empty. At 33 the number is 35, and 7 % 7 leads round to newLevel0.
    int number = (start ? start->newLevelsStarted : 0) + 2;
    std::string name = start && start->GetWillPlayTutorial() ? "newLevel0"
                       : number % 5 == 0                     ? "newLevel" + std::to_string(number / 5 % 7)
                                                             : "emptyLevel";
    WorldFile::LoadNewWorld(name);
  }
  if (start) start->levelLoaded = true;
}

void World::SetCurrentColor(int color) {
  currentColor_ = color;
  changedActiveColor(color);
}
// Indexes count from 0, one less than a block's type. Those out of range take the nearest end of
// the palette.
Color World::colorForBlockType(int index) const {
  if (colors_.empty()) return Color::White();
  return colors_[static_cast<size_t>(std::clamp(index, 0, numberOfColors() - 1))].WithAlpha(1);
}

// --- Followers

void UpdateColor::Fields(FieldVisitor& f) {
  f("shouldUpdateUISprite", shouldUpdateUISprite), f("shouldUpdateRenderer", shouldUpdateRenderer),
      f("shouldUpdateParticleSystem", shouldUpdateParticleSystem);
  f("lerpTowardsColor", lerpTowardsColor), f("lerpFactor", lerpFactor);
}
void UpdateColor::OnStart() {
  World::changedActiveColor.Add({this, &UpdateColor::Apply});
  // The event tells only of later changes, so the present colour is applied by hand.
  Apply(World::Instance()->CurrentColor());
}
void UpdateColor::Apply(int index) {
  // A factor of 0 keeps the palette's colour, and 1 replaces it with lerpTowardsColor.
  Color color = Lerp(World::Instance()->colorForBlockType(index), lerpTowardsColor, lerpFactor);
  if (shouldUpdateUISprite) Get<Graphic>()->SetColor(color);
  if (shouldUpdateRenderer) Get<Renderer>()->OwnMaterial().SetMainColor(color);
  if (shouldUpdateParticleSystem) Get<ParticleSystem>()->main.startColor = color;
}

}  // namespace Gizmoro
