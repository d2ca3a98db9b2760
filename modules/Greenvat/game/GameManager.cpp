/*
 * The first call of Of builds the one holder of the save data and hands it to Visit to keep; later
 * calls return it and ignore their hub. Saving happens on pause, on destruction, after a reset and
 * when the current plant changes. A wished reset is carried out before Of returns.
 */
#include "modules/Greenvat/game/GameManager.h"

#include "engine/device/Application.h"
#include "engine/scene/World.h"
#include "modules/Greenvat/debug/DeveloperAids.h"
#include "modules/Greenvat/game/Tracking.h"
#include "toolkit/saves/StartOver.h"
#include "toolkit/visit/Visit.h"

using namespace engine;

namespace Greenvat {

static constexpr Toolkit::StartOver kStartOver{"greenvat_delete_plants_progress"};

GameManager& GameManager::Of(const Ref<PlantHub>& plants) {
  if (Instance()) return *Instance();
  const Ref<SceneObject> object = SceneObject::Create("GameManager");
  Toolkit::Visit::Keep(*object);
  const Ref<GameManager> game = object->Add<GameManager>();
  game->plantHub = plants;
  game->applicationDataManager_ = std::make_unique<ApplicationDataManager>(
      *plants, Application::Where().data + "/Greenvat/application/application.data");
  // Needs the data manager made just above, since a reset goes through Data().
  game->CheckResetData();
  object->Add<DeveloperAids>();
  return *game;
}

void GameManager::OnPause(bool paused) {
  if (paused) SaveData();
}
void GameManager::OnDestroy() { SaveData(); }

void GameManager::CheckResetData() {
  if (!kStartOver.IsWished()) return;
  Data().SetDefaults();
  Tracking::SendEvent("[Settings]-Reset");
  SaveData();
}

void GameManager::SaveData() {
  if (applicationDataManager_) kStartOver.Saved(applicationDataManager_->SaveData());
}

const PlantSaveData& GameManager::CurrentPlant() {
  if (const PlantSaveData* plant = Data().GetDataForPlantId(Data().GetCurrentPlantId())) return *plant;
  // A saved id that matches no plant falls back to the first species of the hub; at(0) throws if
  // the hub lists none.
  return *Data().GetDataForPlantId(Data().GetOrCreatePlantIDForType(Plants().Plants().at(0).type));
}

void GameManager::ChangeSavedCurrentPlant(int32_t id) {
  Data().SetCurrentPlantId(id);
  numberOfSeedlings = 0;
  SaveData();
}

}  // namespace Greenvat
