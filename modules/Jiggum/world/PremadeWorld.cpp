/*
 * Turns a world drawn with letters into cells, things and character places, either in a live World
 * or in an AreaData. Fields and ReadText take in the content, and VisitLetters gives BuildIn and
 * Area the same mapping from letters to cells. Install saves a freshly built world into a folder
 * on disk. A hash of the content in a stamp file beside that folder decides whether the building
 * is needed at all.
 */
#include "modules/Jiggum/world/PremadeWorld.h"

#include <filesystem>
#include <sstream>
#include <stdexcept>

#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "engine/device/SavedFile.h"
#include "modules/Jiggum/saves/FilePaths.h"
#include "modules/Jiggum/saves/HashCode.h"

using namespace engine;

namespace Jiggum {

void PremadeThing::Fields(FieldVisitor& f) {
  f("type", type), f("x", x), f("y", y), f("on", on), f("inside", inside);
}

// Takes the name, x and y first and then the flags in whatever order they come. "Lamp 4 0 on
// inside" gives x = 4, y = 0 and both flags set. Extra words other than those two are refused, so
// a misspelt flag doesn't pass unnoticed.
void PremadeThing::ReadText(std::string_view text) {
  std::istringstream words{std::string(text)};
  std::string name, word;
  if (!(words >> name >> x >> y)) throw std::invalid_argument("a thing needs its name and its place");
  for (const EnumName& kind : NamesOf<JObjectType>())
    if (kind.name == name) type = static_cast<JObjectType>(kind.value);
  if (type == JObjectType::None) throw std::invalid_argument("no thing is called " + name);
  while (words >> word) {
    if (word != "on" && word != "inside")
      throw std::invalid_argument("a thing may be on or inside, not " + word);
    (word == "on" ? on : inside) = true;
  }
}

void PremadeWorld::Fields(FieldVisitor& f) {
  f("m_Name", m_Name), f("m_Rows", m_Rows), f("m_Corner", m_Corner), f("m_Things", m_Things);
  f("m_Characters", m_Characters);
}

// A letter that isn't in the table gives None. BuildIn takes that as an order to empty the cell,
// so a dot needs no entry here.
static JellyType TypeOf(char letter) {
  using J = JellyType;
  static constexpr std::pair<char, J> letters[] = {
      {'r', J::Red},    {'y', J::Yellow},      {'g', J::Grass},      {'w', J::Water},     {'b', J::Brick},
      {'p', J::Bouncy}, {'u', J::SuperBounce}, {'t', J::Transport},  {'c', J::Crumbling}, {'m', J::Magic},
      {'s', J::Sticky}, {'d', J::Dance},       {'<', J::ConveyorUL}, {'>', J::ConveyorDR}};
  for (const auto& [known, type] : letters)
    if (known == letter) return type;
  return J::None;
}

// The first row is the highest, so y falls as the row number grows: with the corner at (4, 10),
// the letter at index 3 of row 2 belongs to cell (7, 8). Rows may differ in length, and spaces are
// never visited.
template <class Visit>
void PremadeWorld::VisitLetters(Visit&& visit) const {
  const Cell corner = CellOf(m_Corner);
  for (int row = 0; row < static_cast<int>(m_Rows.size()); ++row)
    for (int x = 0; x < static_cast<int>(m_Rows[static_cast<size_t>(row)].size()); ++x)
      if (const char letter = m_Rows[static_cast<size_t>(row)][static_cast<size_t>(x)]; letter != ' ')
        visit(corner + Cell{x, -row}, letter);
}

void PremadeWorld::BuildIn(World& world) const {
  Realm &outside = world.CurrentRealm(), &inside = world.NotCurrentRealm();
  VisitLetters([&](Cell cell, char letter) {
    if (const JellyType type = TypeOf(letter); type != JellyType::None)
      outside.jellies.DrawJellyAtPosition(Jelly(CompoundType(type)), cell);
    else
      outside.jellies.RemoveJellyAtPosition(cell);
  });
  // Things come after the letters because AddObject clears the jellies beneath them. Drawn the
  // other way round, a letter could fill a cell where a thing already stands.
  for (const PremadeThing& thing : m_Things) {
    const JObjectBlueprint* blueprint = BlueprintForSaved(thing.type);
    if (!blueprint) continue;
    auto object = std::make_unique<JellyObject>(*blueprint, Cell{thing.x, thing.y});
    object->ToggleOn = thing.on;
    // AddObject starts a platform only for userCreated things, and these are added without that
    // flag.
    if (object->Is(JObjectType::MovingObject)) object->Platform.Begin(world.PlayTime);
    (thing.inside ? inside : outside).AddObject(std::move(object));
  }
  auto& characters = world.characters.Characters;
  // Characters beyond the shorter of the two lists keep the place they have in a new world.
  for (size_t i = 0; i < std::min(m_Characters.size(), characters.size()); ++i)
    characters[i].Position = m_Characters[i];
}

// What somebody has put there holds, unless content has changed since.
void PremadeWorld::Install() const {
  const std::string folder = FilePaths::PremadeWorldPath(m_Name), stamp = folder + ".txt";
  std::ostringstream drawn;
  for (const std::string& row : m_Rows) drawn << row << '\n';
  for (const PremadeThing& thing : m_Things)
    drawn << static_cast<int>(thing.type) << ' ' << thing.x << ' ' << thing.y << ' ';
  for (const Vector2& place : m_Characters) drawn << place.x << ' ' << place.y << ' ';
  const std::string wanted = std::to_string(HashCode::StringToHash(drawn.str()));
  const std::string there = Trim(Files::Read(stamp).value_or(""));
  // A folder without a stamp, or with an empty one, is kept as it is. Only a stamp with a
  // different hash, or a missing folder, leads to a new build.
  if (Files::Exists(folder) && (there == wanted || there.empty())) return;
  // It has its name only when it is whole, and goes at the next start when the app is killed. What was there
  // before stays when the disk refuses anything.
  const std::string next = folder + ".new-folder";
  Files::Delete(next);
  try {
    World world(next);
    BuildIn(world);
    if (world.Save()) {
      const std::string newStamp = Files::WriteBeside(stamp, wanted, FileAccess::kNormal);
      // The new stamp is already written in full here, so only renames are left once the old
      // folder is gone. If the app ends before the last rename, the folder is missing and the next
      // Install builds it again, whatever the stamp says.
      Files::Delete(folder);
      std::filesystem::rename(newStamp, stamp);
      std::filesystem::rename(next, folder);
    }
  } catch (const std::exception& refused) {
    Log::Warning(std::string("[Jiggum] A ready world isn't renewed: ") + refused.what());
  }
  SavedFile::ForgetHeld(next);
  Files::Delete(next);
}

AreaData PremadeWorld::Area() const {
  // An area counts from its lowest row, while m_Corner marks the highest: with the corner at y = 5
  // and 3 rows, the area begins at y = 3.
  const Cell corner = CellOf(m_Corner) - Cell{0, static_cast<int>(m_Rows.size()) - 1};
  size_t width = 0;
  for (const std::string& row : m_Rows) width = std::max(width, row.size());
  AreaData area(corner, static_cast<int>(width), static_cast<int>(m_Rows.size()));
  VisitLetters([&](Cell cell, char letter) {
    if (const JellyType type = TypeOf(letter); type != JellyType::None)
      area.Add(cell, Jelly(CompoundType(type)));
  });
  for (const PremadeThing& thing : m_Things) {
    const JObjectBlueprint* blueprint = BlueprintForSaved(thing.type);
    if (!blueprint) continue;
    JellyObject object(*blueprint, {thing.x, thing.y});
    object.ToggleOn = thing.on;
    area.Add(object);
  }
  return area;
}

}  // namespace Jiggum
