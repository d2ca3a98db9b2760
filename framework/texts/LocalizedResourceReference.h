/*
 * Holds GUIDs and language identifiers as two parallel lists and finds the plain reference for an
 * identifier, a language or a whole locale. An exact identifier gets only its own entry, while a
 * locale goes down its preferred languages until one has an asset. The template adds loading on
 * top, with the asset type fixed by the derived class, and passes the found reference to the
 * loader.
 */
#pragma once
// One asset a language. Behaves like a plain reference to the one of the current locale's best language.
#include <map>
#include <memory>
#include <string>
#include <vector>

#include "framework/delivery/assets/ResourceReferenceLoader.h"
#include "framework/texts/Locale.h"

namespace engine {
class AudioClip;
class Mesh;
class Sprite;
}  // namespace engine

namespace MirelLocalization {

class LocalizedResourceReferenceBase : public engine::Asset, public MirelCore::IResourceReference {
 public:
  using ResourceReference = MirelCore::ResourceReference;

  // The dictionary isn't visited here, since OnLoaded derives it from these two lists.
  void Fields(engine::FieldVisitor& f) override { f("m_Guids", m_Guids), f("m_Identifiers", m_Identifiers); }
  void OnLoaded() override;
  const std::vector<std::string>& Guids() const { return m_Guids; }
  const std::vector<std::string>& Identifiers() const { return m_Identifiers; }

  // Each language's plain reference is made once; none for a language without an asset.
  engine::Ref<ResourceReference> GetResourceReference(const std::string& identifier);
  engine::Ref<ResourceReference> GetResourceReference(const Language& language) {
    return GetResourceReference(language.Identifier());
  }
  engine::Ref<ResourceReference> GetResourceReference(const Locale& locale);

  std::string Guid() const override;
  std::string AssetBundleName() const override;
  std::string AssetPath() const override;
  std::string ResourcePath() const override;

 private:
  std::vector<std::string> m_Guids, m_Identifiers;  // side by side
  // Filled by OnLoaded. A null value is a language listed without a GUID, and lookups by locale
  // pass over it as if it weren't there.
  std::map<std::string, engine::Ref<ResourceReference>> m_Dictionary;
};

template <class T>
class LocalizedReferenceTo : public LocalizedResourceReferenceBase {
 public:
  using Loader = MirelCore::ResourceReferenceLoader;
  Loader::Request Load() { return Load(Locale::Current()); }
  template <class Where>  // an identifier, a language or a locale
  Loader::Request Load(const Where& where) {
    return Loader::Load<T>(GetResourceReference(where).Get());
  }
  Loader::Request LoadAsync() { return LoadAsync(Locale::Current()); }
  template <class Where>
  Loader::Request LoadAsync(const Where& where) {
    return Loader::LoadAsync<T>(GetResourceReference(where).Get());
  }
};

// Classes of their own rather than aliases, so that each can be registered as a separate type.
class LocalizedAudioClipReference : public LocalizedReferenceTo<engine::AudioClip> {};
class LocalizedMeshReference : public LocalizedReferenceTo<engine::Mesh> {};
class LocalizedPrefabReference : public LocalizedReferenceTo<engine::SceneObject> {};
class LocalizedSpriteReference : public LocalizedReferenceTo<engine::Sprite> {};
class LocalizedResourceReference : public LocalizedReferenceTo<engine::Object> {};

}  // namespace MirelLocalization
