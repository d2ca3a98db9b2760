/*
 * Finds unused content by explaining reference counts. Add makes a unit of an asset or a whole
 * template, and its outside count starts at the references that own and the caller don't account
 * for. FindUnused then visits the stored fields of the units and takes one off the target's count
 * for a reference it finds there. A unit that stays above zero is held from elsewhere, and Mark
 * passes that on along uses. Add everything before calling FindUnused, which uses up the counts.
 */
#include "engine/content/ContentUse.h"

#include "engine/scene/Asset.h"
#include "engine/scene/Component.h"

namespace engine {

// A record counts without a look inside. A list is judged by its element type, so a long list of
// numbers isn't walked.
static bool HoldsReferences(const FieldType& type) {
  return type.kind == FieldKind::kReference || type.kind == FieldKind::kRecord ||
         (type.kind == FieldKind::kList && HoldsReferences(*type.element));
}

int ContentUse::References(const Object& asset) {
  int count = asset.GetLife()->references;
  if (auto object = dynamic_cast<const SceneObject*>(&asset)) {
    for (const Component* component : object->Components()) count += component->GetLife()->references;
    for (const SceneObject* child : object->Children()) count += References(*child);
  }
  return count;
}

// The last 1 is the caller's reference. Two assets that only refer to each other have 2 references
// each: 2 - 0 - 1 leaves 1, and the field of the other brings that to 0.
void ContentUse::Add(Object& asset, int own) { AddUnit(asset, References(asset) - own - 1, true); }

size_t ContentUse::AddUnit(Object& object, int outside, bool loaded) {
  size_t unit = units_.size();
  units_.push_back({&object, outside, loaded});
  if (auto root = dynamic_cast<SceneObject*>(&object))
    AddTree(*root, unit);
  else
    unitOf_.emplace(&object, unit);
  return unit;
}

void ContentUse::AddTree(SceneObject& object, size_t unit) {
  unitOf_.emplace(&object, unit);
  for (Component* component : object.Components()) unitOf_.emplace(component, unit);
  for (SceneObject* child : object.Children()) AddTree(*child, unit);
}

std::unordered_set<Object*> ContentUse::FindUnused() {
  for (current_ = 0; current_ < units_.size(); ++current_) {  // grows on the way
    // Copied out, because a visit can append to units_ and move its elements.
    Object* object = units_[current_].object;
    if (auto root = dynamic_cast<SceneObject*>(object))
      VisitTree(*root);
    else
      object->Fields(*this);
  }
  for (size_t i = 0; i < units_.size(); ++i)
    if (units_[i].outside > 0) Mark(i);
  std::unordered_set<Object*> unused;
  for (const Unit& unit : units_)
    if (unit.loaded && !unit.used) unused.insert(unit.object);
  return unused;
}

void ContentUse::VisitTree(SceneObject& object) {
  for (Component* component : object.Components()) component->Fields(*this);
  for (SceneObject* child : object.Children()) VisitTree(*child);
}

void ContentUse::Mark(size_t first) {
  std::vector<size_t> open{first};
  while (!open.empty()) {
    Unit& unit = units_[open.back()];
    open.pop_back();
    // A unit that is marked already isn't followed again, which ends the walk in a ring.
    if (std::exchange(unit.used, true)) continue;
    open.insert(open.end(), unit.uses.begin(), unit.uses.end());
  }
}

void ContentUse::Visit(const char* name, void* field, const FieldType& type) {
  if (!HoldsReferences(type)) return;
  if (type.kind == FieldKind::kReference) return VisitReference(field);
  if (type.kind == FieldKind::kRecord) return type.fields(field, *this);
  for (size_t i = 0, count = type.count(field); i < count; ++i) Visit(name, type.at(field, i), *type.element);
}

void ContentUse::VisitReference(void* field) {
  Object* target = ReferenceTarget(field);
  // The field's address is remembered, so that a field visited twice is subtracted once.
  if (!target || !visited_.insert(field).second) return;
  auto known = unitOf_.find(target);
  size_t unit = known != unitOf_.end() ? known->second : units_.size();
  if (known == unitOf_.end()) {
    // A scene object that wasn't added is no content to judge. An unknown asset becomes a unit, so
    // that its own fields are visited later in the same loop.
    if (!dynamic_cast<Asset*>(target)) return;
    AddUnit(*target, References(*target), false);
  }
  if (unit == current_ && !dynamic_cast<Asset*>(target)) return;  // a template's own are known
  --units_[unit].outside;
  units_[current_].uses.push_back(unit);
}

}  // namespace engine
