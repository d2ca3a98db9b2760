#pragma once
// Finds the assets and templates that only other content refers to, also when they refer to each other in a
// ring: counts how many of the references to each come from the stored fields of the others.
#include <unordered_map>
#include <unordered_set>
#include <vector>

#include "engine/core/Fields.h"

namespace engine {

class ContentUse : private FieldVisitor {
 public:
  // One of the loaded ones, of which the caller holds one reference. A template has so many to itself: not
  // only in its stored fields.
  void Add(Object& asset, int own);
  std::unordered_set<Object*> FindUnused();
  // To an asset, or to any part of a template.
  static int References(const Object& asset);

 private:
  struct Unit {
    Object* object;
    int outside;  // references that aren't explained yet
    bool loaded;  // else an asset that lives inside of another one
    bool used = false;
    std::vector<size_t> uses;
  };
  size_t AddUnit(Object& object, int outside, bool loaded);
  void AddTree(SceneObject& object, size_t unit);
  void VisitTree(SceneObject& object);
  void Mark(size_t unit);
  void Visit(const char* name, void* field, const FieldType& type) override;
  void VisitReference(void* field);

  std::vector<Unit> units_;
  std::unordered_map<const Object*, size_t> unitOf_;
  std::unordered_set<const void*> visited_;
  size_t current_ = 0;
};

}  // namespace engine
