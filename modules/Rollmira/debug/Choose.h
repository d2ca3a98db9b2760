#pragma once
// For pages of the developers' overlay: one of an enumeration's values.
#include <string>
#include <vector>

#include "engine/core/EnumNames.h"
#include "engine/gui/Gui.h"

namespace Rollmira {

template <class E>
void Choose(const char* label, E& value) {
  std::vector<std::string> names;
  int index = 0;
  for (const engine::EnumName& name : engine::NamesOf<E>()) {
    if (name.value == static_cast<int64_t>(value)) index = static_cast<int>(names.size());
    names.emplace_back(name.name);
  }
  engine::Gui::Label(label);
  int chosen = engine::Gui::SelectionGrid(index, names, 4);
  value = static_cast<E>(engine::NamesOf<E>()[static_cast<size_t>(chosen)].value);
}

}  // namespace Rollmira
