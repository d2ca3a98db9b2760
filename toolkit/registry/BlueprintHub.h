#pragma once
// A list of things of one kind, each with a number by which other data refer to it:
//   class Plants : public Toolkit::BlueprintHub<Plant> {};   // Plant has GetBlueprintID()
#include <vector>

#include "engine/core/Fields.h"
#include "engine/scene/Asset.h"

namespace Toolkit {

template <class T>
class BlueprintHub : public engine::Asset {
 public:
  void Fields(engine::FieldVisitor& f) override { f("m_Blueprints", m_Blueprints); }
  const T* IDToBlueprint(int id) const {  // the first with that number; none when there is none
    for (const T& blueprint : m_Blueprints)
      if (blueprint.GetBlueprintID() == id) return &blueprint;
    return nullptr;
  }
  const std::vector<T>& GetBlueprints() const { return m_Blueprints; }

 protected:
  std::vector<T> m_Blueprints;
};

}  // namespace Toolkit
