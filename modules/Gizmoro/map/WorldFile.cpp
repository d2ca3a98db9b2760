/*
 * Turns the open scene into indented JSON text and back. SaveWorld gathers the block data, the
 * characters' poses, the chosen colour and character and the camera's offset into one SaveData.
 * Apply reads the same structure from a text and hands its parts to the scene. LoadWorld and
 * LoadNewWorld differ in where the text comes from and share Apply. Characters are matched by
 * object name, so they must be in the scene before a world is loaded.
 */
#include "modules/Gizmoro/map/WorldFile.h"

#include <ctime>

#include "engine/core/Fields.h"
#include "engine/core/Log.h"
#include "engine/core/Time.h"
#include "engine/device/Application.h"
#include "engine/device/Files.h"
#include "engine/scene/Asset.h"
#include "engine/scene/World.h"
#include "framework/mirelstorage/Hashes.h"
#include "framework/mirelutils/JsonConvert.h"
#include "modules/Gizmoro/gui/LevelStart.h"
#include "modules/Gizmoro/map/LoadAsset.h"
#include "modules/Gizmoro/map/World.h"
#include "modules/Gizmoro/touch/CameraController.h"
#include "modules/Gizmoro/touch/TouchController.h"

using namespace engine;
using MirelStorage::Base64;
using MirelUtils::JsonConvert;

namespace Gizmoro {

namespace {

// The quoted names in Fields are the keys in the file, for writing and for reading, so a renamed
// key no longer matches worlds that are already saved.
struct StoredVector {
  float x = 0, y = 0, z = 0;
  void Fields(FieldVisitor& f) { f("x", x), f("y", y), f("z", z); }
  static StoredVector From(const Vector3& v) { return {v.x, v.y, v.z}; }
  Vector3 Get() const { return {x, y, z}; }
};
// Starts as (0, 0, 0, 1), the identity rotation; four zeros would be no rotation.
struct StoredRotation {
  float x = 0, y = 0, z = 0, w = 1;
  void Fields(FieldVisitor& f) { f("x", x), f("y", y), f("z", z), f("w", w); }
};
struct CharacterPosition {
  StoredVector position;
  StoredRotation rotation;
  void Fields(FieldVisitor& f) { f("position", position), f("rotation", rotation); }
};
struct NamedPosition {
  std::string Key;
  CharacterPosition Value;
  void Fields(FieldVisitor& f) { f("Key", Key), f("Value", Value); }
};
// The strings hold Base64 text. SaveWorld fills this by position, so the order of the members must
// match the list there; four are strings, and a swap would still compile.
struct StoredChunks {
  std::string groundColors, neighbors, shadows, blockSave;
  std::vector<Block> blocks;
  void Fields(FieldVisitor& f) {
    f("groundColors", groundColors), f("blocks", blocks), f("neighbors", neighbors), f("shadows", shadows);
    f("blockSave", blockSave);
  }
};
struct SaveData {
  StoredChunks voxelChunks;
  std::vector<NamedPosition> characterPositions;
  int selectedColor = 0;
  std::string selectedCharacter;
  StoredVector cameraOffset;
  void Fields(FieldVisitor& f) {
    f("voxelChunks", voxelChunks), f("characterPositions", characterPositions),
        f("selectedColor", selectedColor);
    f("selectedCharacter", selectedCharacter), f("cameraOffset", cameraOffset);
  }
};

constexpr const char* kEnding = "VERSION3.json";

}  // namespace

std::string WorldFile::NewPath(const std::string& openedFrom) {
  std::time_t now = std::time(nullptr);
  std::tm t{};
  localtime_r(&now, &t);
  // The id is the first ten characters after the last slash, as many as a count of seconds has
  // from 2001 to 2286. Without a slash rfind gives npos, and npos + 1 is 0, so the name is read
  // from its start.
  std::string id =
      openedFrom.empty() ? std::to_string(now) : openedFrom.substr(openedFrom.rfind('/') + 1, 10);
  std::string path = Application::Where().data + "/" + id;
  // tm counts years from 1900 and months from 0: 126 and 2 give "-2026-3". The numbers aren't
  // padded.
  for (int part : {t.tm_year + 1900, t.tm_mon + 1, t.tm_mday, t.tm_hour, t.tm_min, t.tm_sec})
    path += "-" + std::to_string(part);
  return path + kEnding;
}

void WorldFile::SaveWorld(const std::string& path) {
  World& world = *World::Instance();
  VoxelChunks& blocks = world.Blocks();
  SaveData data;
  data.voxelChunks = {Base64::Encode(blocks.GroundColors()), Base64::Encode(blocks.Neighbors()),
                      Base64::Encode(blocks.Shadows()), Base64::Encode(blocks.Types()), blocks.Blocks()};
  for (const Ref<Character>& character : Character::All()) {
    const SceneObject& object = character->Owner();
    Quaternion r = object.Rotation();
    data.characterPositions.push_back(
        {object.Name(), {StoredVector::From(object.Position()), {r.x, r.y, r.z, r.w}}});
  }
  data.selectedColor = world.CurrentColor();
  // Without an active character the name stays empty.
  if (Ref<ToolController> tools = engine::World::FindFirst<ToolController>();
      tools && tools->ActiveCharacter())
    data.selectedCharacter = tools->ActiveCharacter()->OwnerName();
  if (Ref<CameraOffsetCalculator> offset = engine::World::FindFirst<CameraOffsetCalculator>())
    data.cameraOffset = StoredVector::From(offset->GetOffset());
  Files::Write(path, JsonConvert::SerializeObject(data, JsonConvert::Formatting::Indented));
}

// Reads and decodes the whole text before it touches the scene, so a failure there returns false
// with nothing half changed.
bool WorldFile::Apply(const std::string& text) {
  SaveData data;
  std::string types, ground, shadows;
  try {
    data = JsonConvert::DeserializeObject<SaveData>(text);
    types = Base64::Decode(data.voxelChunks.blockSave);
    ground = Base64::Decode(data.voxelChunks.groundColors);
    shadows = Base64::Decode(data.voxelChunks.shadows);
    // Thrown so that a text without ground takes the same way out as one that can't be parsed.
    if (ground.empty()) throw std::runtime_error("it has no ground");
  } catch (const std::exception& e) {
    Log::Error(std::string("A world can't be read: ") + e.what());
    return false;
  }
  // A name that the scene doesn't have is skipped, and the others are still placed.
  for (const NamedPosition& entry : data.characterPositions)
    if (Ref<SceneObject> object = engine::World::Find(entry.Key)) {
      const StoredRotation& r = entry.Value.rotation;
      object->SetPosition(entry.Value.position.Get());
      object->SetRotation(Quaternion(r.x, r.y, r.z, r.w));
    }
  World::Instance()->Blocks().Load(types, ground, shadows);
  if (Ref<LevelStart> start = engine::World::FindFirst<LevelStart>()) {
    if (Ref<SceneObject> selected = engine::World::Find(data.selectedCharacter))
      start->SetSelectedCharacter(selected->Get<Character>());
    start->SetCameraOffset(data.cameraOffset.Get());
  }
  World::Instance()->SetCurrentColor(data.selectedColor);
  return true;
}

void WorldFile::LoadWorld(const std::string& path) {
  std::optional<std::string> text = Files::Read(path);
  // A missing file skips Apply. For a damaged one two lines are logged: the cause in Apply, then
  // the path here.
  if (!text || !Apply(*text)) Log::Error("Couldn't open the world " + path);
}
void WorldFile::LoadNewWorld(const std::string& levelName) {
  Ref<TextAsset> level = LoadAsset<TextAsset>("Levels/" + levelName + ".json");
  if (!level || !Apply(level->Text())) Log::Error("Couldn't find level file: " + levelName);
}

std::vector<std::string> WorldFile::List() {
  std::vector<std::string> names = Files::List(Application::Where().data), worlds;
  // Walked backwards: newest first relies on Files::List giving the names in ascending order,
  // where ids of equal length sort like numbers.
  for (auto name = names.rbegin(); name != names.rend(); ++name)
    if (name->ends_with(kEnding)) worlds.push_back(Application::Where().data + "/" + *name);
  return worlds;
}
bool WorldFile::Delete(const std::string& path) {
  // The picture's name is the world's full name with ".png" after it. Whether it could be deleted
  // doesn't count; the result speaks for the world's file.
  Files::Delete(path + ".png");
  return Files::Delete(path);
}

}  // namespace Gizmoro
