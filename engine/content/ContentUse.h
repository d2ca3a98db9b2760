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
  void Add(Object& asset);  // one of the loaded ones; the caller holds one reference to each
  std::unordered_set<Object*> FindUnused();

 private:
  struct Unit {
    Object* object;
    int outside;  // references that aren't explained yet
    bool loaded;  // else an asset that lives inside of another one
    bool used = false;
    std::vector<size_t> uses;
  };
  size_t AddUnit(Object& object, bool loaded);
  void CountTree(SceneObject& object, size_t unit);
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
