#pragma once
// What can be found and put into the world.
#include "modules/Jiggum/objects/JObjectBlueprint.h"

namespace Jiggum {

struct Item {
  CompoundType jelly;                      // either this,
  JObjectType object = JObjectType::None;  // or a thing
  Item() = default;
  explicit Item(CompoundType jelly) : jelly(jelly) {}
  explicit Item(JellyType jelly) : jelly(jelly) {}
  explicit Item(JObjectType object) : object(object) {}
  explicit operator bool() const { return jelly.rawValue != 0 || object != JObjectType::None; }
  bool operator==(const Item&) const = default;
  void Fields(engine::FieldVisitor& f) { f("jelly", jelly.rawValue), f("object", object); }
};

}  // namespace Jiggum
