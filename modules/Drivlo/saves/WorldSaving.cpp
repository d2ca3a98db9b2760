// From the world into its file and back.
#include <iterator>

#include "engine/core/Log.h"
#include "engine/device/SavedFile.h"
#include "modules/Drivlo/editor/Draggable.h"
#include "modules/Drivlo/editor/Editor.h"
#include "modules/Drivlo/editor/Homing.h"
#include "modules/Drivlo/game/GameSettings.h"
#include "modules/Drivlo/saves/WorldSaveContainer.h"
#include "modules/Drivlo/shelf/Shelf.h"

using namespace engine;

namespace Drivlo {

// Rebuilds the list from the editor's holders. Place and turn come from each toy's homing, not
// from where the toy is just now, so one that was knocked aside is saved at its home.
void WorldSaveContainer::SerializeItemConfigs() {
  itemConfigs.clear();
  for (const Ref<QVItemConfigHolder>& holder : QVEditor::activeEditor->allItemConfigHolders) {
    // A holder without a homing has no home to write down, so its toy is left out of the file.
    if (!holder || !holder->homing) continue;
    holder->itemConfig.position = holder->homing->homePosition;
    holder->itemConfig.rotation = holder->homing->homeRotation;
    itemConfigs.push_back(holder->itemConfig);
  }
}
void WorldSaveContainer::SerializeCarData() {
  carPosition = QVGameSettings::ActiveCar()->Position();
  carRotation = QVGameSettings::ActiveCar()->Rotation();
}

void WorldSaveContainer::SaveWorld(const std::string& path) {
  // Both are dereferenced further down. Without them nothing is written, so an earlier file stays
  // as it was.
  if (!QVEditor::activeEditor || !QVGameSettings::ActiveCar()) return;
  SerializeItemConfigs();
  SerializeCarData();
  if (SavedFile(path).WriteOrHold(ToText())) Log::Info("saved world to " + path);
}

bool WorldSaveContainer::LoadWorld(const std::string& path) {
  WorldSaveContainer world;
  if (!SavedFile(path).Read([&](std::string_view text) { world = FromText(text); })) {
    Log::Info("Couldn't find file to load at path '" + path + "'. No big deal!");
    return false;
  }
  // Runs only after a successful read, so a missing file leaves the present world alone.
  world.Build();
  Log::Info("loaded world from " + path);
  return true;
}
bool WorldSaveContainer::LoadWorld(std::istream& stream) {
  const std::string text(std::istreambuf_iterator<char>(stream), {});
  try {
    FromText(text).Build();
    return true;
  } catch (const std::runtime_error& e) {
    Log::Error(std::string("This is no world: ") + e.what());
    return false;
  }
}

// Adds to what is already there: nothing here takes away earlier toys.
void WorldSaveContainer::Build() const {
  UnSerializeItemConfigs();
  UnSerializeCarData();
}

void WorldSaveContainer::UnSerializeItemConfigs() const {
  for (const QVItemConfig& item : itemConfigs) {
    // An invalid config becomes an empty reference and so ends in the same warning as a missing
    // template. The loop goes on with the next toy either way.
    Ref<SceneObject> made = item.IsValid() ? QVShelfItem::InstantiatePrefabFromConfig(
                                                 item, item.prefabIndex, item.position, item.rotation)
                                           : Ref<SceneObject>();
    if (!made)
      Log::Warning("World loader failed to instantiate QVItemConfig");
    else if (!made->GetBelow<QVDraggable>())
      Log::Warning("WorldSaveContainer.UnSeriealizeItemConfigs found no draggable component in " +
                   made->Name() + " for config " + item.Name());
  }
}

// It drops in from above, on its wheels.
void WorldSaveContainer::UnSerializeCarData() const {
  constexpr float kHeight = 50;
  SceneObject& car = *QVGameSettings::ActiveCar();
  // The saved height is dropped and x and z are kept: a car saved at (12, 3, 7) comes back at (12,
  // 50, 7). Of its rotation only the heading is left.
  car.SetPosition({carPosition.x, kHeight, carPosition.z});
  car.SetRotation(Quaternion::Euler(0, carRotation.EulerAngles().y, 0));
}

}  // namespace Drivlo
