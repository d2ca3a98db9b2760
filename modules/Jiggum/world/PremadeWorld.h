#pragma once
// A piece of the world that somebody has built already: content draws it with letters.
#include <string>
#include <vector>

#include "engine/core/Fields.h"
#include "engine/scene/Asset.h"
#include "modules/Jiggum/photo/AreaData.h"
#include "modules/Jiggum/world/World.h"

namespace Jiggum {

struct PremadeThing {
  JObjectType type = JObjectType::None;
  int x = 0, y = 0;
  bool on = false, inside = false;
  void Fields(engine::FieldVisitor& f);
  void ReadText(std::string_view text);  // "Lamp 4 0 on inside"; throws std::invalid_argument
};

class PremadeWorld : public engine::Asset {
 public:
  void Fields(engine::FieldVisitor& f) override;
  const std::string& Name() const { return m_Name; }
  void BuildIn(World& world) const;
  void Install() const;   // into the folder that new worlds are copied from
  AreaData Area() const;  // as a photo holds it

 private:
  template <class Visit>
  void VisitLetters(Visit&& visit) const;  // with the cell and the letter
  std::string m_Name;
  std::vector<std::string>
      m_Rows;                // from above; a letter a cell, a space leaves it as it is, a dot empties it
  engine::Vector2 m_Corner;  // where the first letter lies
  std::vector<PremadeThing> m_Things;
  std::vector<engine::Vector2> m_Characters;  // where each of them stands; none: as in every new world
};

}  // namespace Jiggum
