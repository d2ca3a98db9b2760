#pragma once
// A list of things of one kind, each with a number by which other data refer to it:
//   class Plants : public Toolkit::BlueprintHub<Plant> {};   // Plant has GetBlueprintID()
#include <vector>

#include "engine/core/Fields.h"
#include "engine/scene/Asset.h"

namespace Toolkit {

using Blueprint = engine::Asset;

template <class T>
class BlueprintHub : public engine::Asset {
 public:
  void Fields(engine::FieldVisitor& f) override { f("blueprints", _blueprints); }
  engine::Ref<T> IDToBlueprint(int id) const {  // the first with that number; none when there is none
    for (const engine::Ref<T>& blueprint : _blueprints)
      if (blueprint && blueprint->GetBlueprintID() == id) return blueprint;
    return nullptr;
  }
  const std::vector<engine::Ref<T>>& GetBlueprints() const { return _blueprints; }

 protected:
  std::vector<engine::Ref<T>> _blueprints;
};

}  // namespace Toolkit
