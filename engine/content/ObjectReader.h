#pragma once
// Makes objects from an entry of packed content. First they are made, then their fields are filled: entries
// that refer to each other find what was made already.
#include <string>
#include <string_view>
#include <vector>

#include "engine/content/ByteReader.h"
#include "engine/core/Hash128.h"
#include "engine/scene/Asset.h"
#include "engine/scene/SceneObject.h"

namespace engine {

class Component;
struct FieldType;
enum class ValueCode : uint8_t;

class ObjectReader {
 public:
  // What stands for an asset of any content file; null when there is none.
  using FindAsset = Object* (*)(const Hash128& guid);
  // All of these throw ContentError when the bytes are damaged. The bytes must stay until all is filled.
  ObjectReader(std::string_view bytes, FindAsset findAsset);

  void Make(bool asTemplates);
  const std::vector<SceneObject*>& Roots() const { return roots_; }
  Ref<Asset> MainAsset() const { return assets_.empty() ? Ref<Asset>() : assets_[0]; }

  // Authoring defaults, then the authored values, then the loaded hooks.
  void Fill();

 private:
  friend class RecordReader;
  const char* Text(uint64_t index) const;
  void MakeObject(SceneObject* parent, bool asTemplate, int depth);
  void MakeComponent(SceneObject& owner);
  void FillFields(Object* object);
  template <class Visit>
  void ReadRecord(ByteReader& in, const Visit& visit);
  void ReadValue(ByteReader& in, ValueCode code, void* field, const FieldType& type);
  void ReadList(ByteReader& in, bool even, void* field, const FieldType& type);
  void ReadReference(ByteReader& in, ValueCode code, void* field, const FieldType& type);

  ByteReader in_;
  FindAsset findAsset_;
  std::vector<const char*> texts_;
  std::vector<SceneObject*> roots_;
  std::vector<Object*> things_;         // none for a class that the app doesn't know
  std::vector<Component*> components_;  // the same
  std::vector<Ref<Asset>> assets_;
  const Object* filled_ = nullptr;  // whose fields are read now, for the log
};

}  // namespace engine
