/*
 * Saves the open scene as JSON with a PNG beside it, loads it again, and keeps the folder at one
 * file for each id. Saving has two halves: Take copies the scene at once, and the function that it
 * returns does the encoding, so that PrepareSave's result can run on another thread. Worlds that
 * the disk wouldn't take are held by RefusedWorlds, which loading, listing, pictures and deleting
 * ask as well. List also repairs the folder, so it can rename and delete files.
 */
#include "modules/Gizmoro/saves/WorldFile.h"

#include <algorithm>
#include <ctime>
#include <filesystem>

#include "engine/core/Fields.h"
#include "engine/core/Log.h"
#include "engine/core/Time.h"
#include "engine/device/Application.h"
#include "engine/device/SavedFile.h"
#include "engine/render/ImageFile.h"
#include "engine/scene/Asset.h"
#include "engine/scene/World.h"
#include "framework/base/values/Hashes.h"
#include "framework/base/values/JsonConvert.h"
#include "modules/Gizmoro/cameras/CameraController.h"
#include "modules/Gizmoro/game/LevelStart.h"
#include "modules/Gizmoro/map/RefusedWorlds.h"
#include "modules/Gizmoro/map/World.h"
#include "modules/Gizmoro/touch/TouchController.h"
#include "toolkit/pictures/Screenshot.h"
#include "toolkit/visit/Visit.h"

using namespace engine;
using MirelStorage::Base64;
using MirelUtils::JsonConvert;
namespace fs = std::filesystem;

namespace Gizmoro {

namespace {

// The quoted names in these Fields methods are the file's keys in both directions; renaming one
// cuts off worlds that are already saved.
struct StoredVector {
  float x = 0, y = 0, z = 0;
  void Fields(FieldVisitor& f) { f("x", x), f("y", y), f("z", z); }
  static StoredVector From(const Vector3& v) { return {v.x, v.y, v.z}; }
  Vector3 Get() const { return {x, y, z}; }
};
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
// The strings hold raw bytes when they come from Collect, and Base64 text in the file and in what
// Apply has just parsed. Collect fills the members by position, so their order matters.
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

// Picture and backup carry the world's full name plus their suffix, as in "...VERSION3.json.png".
// So they don't end with kEnding and aren't taken for worlds.
constexpr const char *kEnding = "VERSION3.json", *kPicture = ".png", *kBackup = ".bak";

// Ten characters after the last slash; a bare name works too, since npos + 1 is 0.
std::string IdOf(const std::string& path) { return path.substr(path.rfind('/') + 1, 10); }

// The moment when it was begun, or a little later: clocks that were set back must not mix up two worlds.
std::string NewId(std::time_t now) {
  std::vector<std::string> files = Files::List(Application::Where().data);
  // A refused world may have no file in the folder, but its id is taken all the same.
  if (Ref<RefusedWorlds> refused = RefusedWorlds::Instance())
    for (const std::string& file : refused->Files()) files.push_back(IdOf(file));
  std::string id = std::to_string(now);
  // Pictures and backups count too, so leftovers of another world can't be mistaken for this
  // one's. If 1700000000 is taken, 1700000001 is tried. `now` is a copy here, so the date in the
  // name isn't moved.
  while (std::ranges::any_of(files, [&](const std::string& name) { return name.starts_with(id); }))
    id = std::to_string(++now);
  return id;
}

}  // namespace

std::string WorldFile::NewPath(const std::string& openedFrom) {
  std::time_t now = std::time(nullptr);
  std::tm t{};
  localtime_r(&now, &t);
  std::string id = openedFrom.empty() ? NewId(now) : IdOf(openedFrom);
  std::string path = Application::Where().data + "/" + id;
  // tm counts years from 1900 and months from 0, hence the two additions.
  for (int part : {t.tm_year + 1900, t.tm_mon + 1, t.tm_mday, t.tm_hour, t.tm_min, t.tm_sec})
    path += "-" + std::to_string(part);
  return path + kEnding;
}

// The old file takes the new name first: at no moment are there two of one world.
static bool GiveNewName(const std::string& from, const std::string& to) {
  // A new world has no old file to rename; that counts as success, so the writing goes on.
  if (from.empty() || !Files::Exists(from)) return true;
  // When this fails the save stops before Write, and the world stays under its old name.
  if (!SavedFile(from).Rename(to)) return false;
  std::error_code none;  // it may have no picture
  fs::rename(from + kPicture, to + kPicture, none);
  return true;
}

// Copies what a save needs out of the scene. The bytes stay raw here, and Serialized encodes them
// later, away from the frame.
static SaveData Collect() {
  World& world = *World::Instance();
  VoxelChunks& blocks = world.Blocks();
  SaveData data;
  data.voxelChunks = {blocks.GroundColors(), blocks.Neighbors(), blocks.Shadows(), blocks.Types(),
                      blocks.Blocks()};
  for (const Ref<Character>& character : Character::All()) {
    const SceneObject& object = character->Owner();
    Quaternion r = object.Rotation();
    data.characterPositions.push_back(
        {object.Name(), {StoredVector::From(object.Position()), {r.x, r.y, r.z, r.w}}});
  }
  data.selectedColor = world.CurrentColor();
  // Without an active character the name stays empty, and Apply then leaves the camera's offset
  // alone too.
  if (Ref<ToolController> tools = engine::World::FindFirst<ToolController>();
      tools && tools->ActiveCharacter())
    data.selectedCharacter = tools->ActiveCharacter()->OwnerName();
  if (Ref<CameraOffsetCalculator> offset = engine::World::FindFirst<CameraOffsetCalculator>())
    data.cameraOffset = StoredVector::From(offset->GetOffset());
  return data;
}

// Takes its own copy, because the raw bytes are overwritten with their Base64 text; the function
// from Take keeps its data unchanged.
static std::string Serialized(SaveData data) {
  StoredChunks& chunks = data.voxelChunks;
  for (std::string* bytes : {&chunks.groundColors, &chunks.neighbors, &chunks.shadows, &chunks.blockSave})
    *bytes = Base64::Encode(*bytes);
  return JsonConvert::SerializeObject(data, JsonConvert::Formatting::Indented);
}

// Takes the world as it is now; what is returned writes it down, on any thread.
static std::function<WrittenWorld()> Take(bool withPicture) {
  Ref<Texture> picture = withPicture ? Pictures::TakeScreenshot(512) : Ref<Texture>();
  std::vector<Color32> pixels = picture ? picture->Pixels() : std::vector<Color32>();
  const int width = picture ? picture->Width() : 0, height = picture ? picture->Height() : 0;
  // Collect runs now, while this function is being made, not when it is called. Of the screenshot
  // the pixels and the size go along, not the texture. Without pixels the picture is an empty
  // string, which Write passes over.
  return [=, data = Collect()] {
    return WrittenWorld{Serialized(data),
                        pixels.empty() ? std::string() : ImageFile::EncodePng(pixels, width, height)};
  };
}

bool WorldFile::Write(const std::string& path, const WrittenWorld& world) {
  if (!SavedFile(path).Write(world.text)) return false;
  // The result depends on the text alone; a picture that can't be written doesn't make the save
  // fail.
  if (!world.picture.empty()) Files::TryToWrite(path + kPicture, world.picture);
  return true;
}

std::function<bool()> WorldFile::PrepareSave(const std::string& path, const std::string& openedFrom,
                                             bool withPicture) {
  // Take runs at once, and both paths are copied, so nothing here refers to the caller later. The
  // encoding is finished before a file is touched, and the renaming must succeed before the new
  // text is written.
  return [=, world = Take(withPicture)] {
    const WrittenWorld written = world();
    return GiveNewName(openedFrom, path) && Write(path, written);
  };
}

void WorldFile::KeepForLater(const std::string& openedFrom) {
  if (Ref<RefusedWorlds> refused = RefusedWorlds::Instance())
    refused->Keep(openedFrom.empty() ? NewPath({}) : openedFrom, Take(true)());
}

std::function<std::optional<std::string>()> WorldFile::PrepareToReadPicture(const std::string& path) {
  const Ref<RefusedWorlds> refused = RefusedWorlds::Instance();
  const WrittenWorld* world = refused ? refused->Find(path) : nullptr;
  // The picture is copied into the function, since the kept world may be forgotten before another
  // thread gets to it. A kept world without a picture falls through to the file.
  if (world && !world->picture.empty()) return [picture = world->picture] { return picture; };
  return [file = path + kPicture] { return Files::Read(file); };
}

// Parsing, decoding and the check for ground come before the first change to the scene, so a
// damaged text throws while the world is still as it was.
void WorldFile::Apply(std::string_view text) {
  const SaveData data = JsonConvert::DeserializeObject<SaveData>(std::string(text));
  const std::string types = Base64::Decode(data.voxelChunks.blockSave),
                    ground = Base64::Decode(data.voxelChunks.groundColors),
                    shadows = Base64::Decode(data.voxelChunks.shadows);
  if (ground.empty()) throw std::runtime_error("it has no ground");
  for (const NamedPosition& entry : data.characterPositions)
    if (Ref<SceneObject> object = engine::World::Find(entry.Key)) {
      const StoredRotation& r = entry.Value.rotation;
      object->SetPosition(entry.Value.position.Get());
      object->SetRotation(Quaternion(r.x, r.y, r.z, r.w));
    }
  World::Instance()->Blocks().Load(types, ground, shadows);
  if (Ref<LevelStart> start = engine::World::FindFirst<LevelStart>()) {
    // Without a machine it was saved in the flight, from far off.
    if (Ref<SceneObject> selected = engine::World::Find(data.selectedCharacter)) {
      start->SetSelectedCharacter(selected->Get<Character>());
      start->SetCameraOffset(data.cameraOffset.Get());
    }
  }
  World::Instance()->SetCurrentColor(data.selectedColor);
}

// One that the disk refused is in the scene from now on, and no longer in its place.
void WorldFile::LoadWorld(const std::string& path) {
  const Ref<RefusedWorlds> refused = RefusedWorlds::Instance();
  if (const WrittenWorld* world = refused ? refused->Find(path) : nullptr) {
    Apply(world->text);
    // Comes after Apply because `world` points to what is kept there, and if Apply throws the
    // world stays kept.
    refused->Forget(path);
    return;
  }
  // Apply is handed over as the reader, and its exception is what marks a text as damaged.
  if (!SavedFile(path).Read(&Apply)) Log::Error("Couldn't open the world " + path);
}
void WorldFile::LoadNewWorld(const std::string& levelName) {
  // Covers the loading of the asset and Apply alike, so a damaged level is logged with its reason.
  try {
    Ref<TextAsset> level = Toolkit::Visit::Load<TextAsset>("Levels/" + levelName + ".json");
    if (level) return Apply(level->Text());
    Log::Error("Couldn't find level file: " + levelName);
  } catch (const std::exception& problem) {
    Log::Error("Couldn't find level file: " + levelName + ": " + problem.what());
  }
}

// Gives one file for each id and deletes the others. A file is compared with the last one found,
// so files with the same id must follow one another in Files::List.
static std::vector<std::string> Newest(const std::string& folder) {
  std::vector<std::string> worlds;
  for (const std::string& name : Files::List(folder)) {
    if (!name.ends_with(kEnding)) continue;
    const std::string file = folder + "/" + name;
    if (worlds.empty() || IdOf(worlds.back()) != IdOf(file)) {
      worlds.push_back(file);
    } else {
      // The time of writing decides, as the unpadded dates don't sort: "-9" comes after "-10" as
      // text. If the new file is newer, exchange puts it in the list and gives the former one to
      // Delete; with equal times the one already listed stays.
      const bool isNewer = fs::last_write_time(file) > fs::last_write_time(worlds.back());
      WorldFile::Delete(isNewer ? std::exchange(worlds.back(), file) : file);
    }
  }
  return worlds;
}

// What a save that was cut short left under a world's former name goes on with the world, unless it has newer
// ones. A backup that stands alone is the world.
static void TidyUp(const std::string& folder, const std::vector<std::string>& worlds) {
  for (const std::string& name : Files::List(folder)) {
    const size_t end = name.find(kEnding) + std::string_view(kEnding).size();
    // "...VERSION3.json.png" gives ".png". The test for npos matters, because `end` means nothing
    // when the ending isn't found.
    const std::string suffix = name.find(kEnding) == name.npos ? "" : name.substr(end);
    if (suffix != kPicture && suffix != kBackup) continue;
    const std::string file = folder + "/" + name, owner = file.substr(0, file.size() - suffix.size());
    auto world = std::ranges::find(worlds, IdOf(owner), IdOf);
    // It lies beside its own world, where it belongs.
    if (world != worlds.end() && *world == owner) continue;
    // With a world of the same id it moves to that world's present name. Without one it gets the
    // bare name, which turns a lone backup into a world again.
    const std::string better = world == worlds.end() ? owner : *world + suffix;
    std::error_code refused;  // then it is tidied up another time
    // Goes when the place is taken, or when it is a picture whose world is gone.
    if (Files::Exists(better) || (world == worlds.end() && suffix == kPicture))
      Files::Delete(file);
    else
      fs::rename(file, better, refused);
  }
}

std::vector<std::string> WorldFile::List() {
  const Ref<RefusedWorlds> refused = RefusedWorlds::Instance();
  // Before the folder is read, so that a world which can be written now is found there.
  if (refused) refused->TryAgain();
  const std::string folder = Application::Where().data;
  std::vector<std::string> worlds = Newest(folder);
  TidyUp(folder, worlds);
  // Read once more, since TidyUp may have turned a backup into a world.
  worlds = Newest(folder);
  // Adds the worlds that are still just in memory, without listing one twice.
  for (const std::string& file : refused ? refused->Files() : std::vector<std::string>())
    if (std::ranges::find(worlds, file) == worlds.end()) worlds.push_back(file);
  // In one folder the ids decide first, so this orders by when a world was begun, not by its last
  // save.
  std::ranges::sort(worlds, std::greater());
  return worlds;
}
bool WorldFile::Delete(const std::string& path) {
  const Ref<RefusedWorlds> refused = RefusedWorlds::Instance();
  const bool wasRefused = refused && refused->Forget(path);
  Files::Delete(path + kPicture);
  // The disk is asked first: the other way round, `||` would skip the file of a world that was
  // also refused. Either one counts as deleted.
  return SavedFile(path).Delete() || wasRefused;
}

}  // namespace Gizmoro
