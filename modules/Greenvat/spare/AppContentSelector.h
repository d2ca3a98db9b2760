#pragma once
// What only some variants of the toy have. A build is one variant.
#include <string_view>
#include <vector>

#include "engine/core/Fields.h"
#include "engine/render/Renderer.h"

namespace Greenvat {

enum class AppContentSelectorEnum : int32_t {
  VORNA_PLANTS = 1,
  VORNA_PLANTS_HALLOWEEN = 2,
  VORNA_PLANTS_UPDATE = 4
};

class AppContent : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override { f("contentType", contentType); }
  AppContentSelectorEnum contentType{};
};

class GlobalAppContent final : public AppContent {};

// Has something for each variant, and gives that of this build.
class AppContentSelector : public engine::Component {
 public:
  using Contents = std::vector<engine::Ref<AppContent>>;
  void Fields(engine::FieldVisitor& f) override { f("contents", contents); }
  static constexpr AppContentSelectorEnum GetAppContentType() {
    return AppContentSelectorEnum::VORNA_PLANTS_UPDATE;
  }
  static bool IsIn(int32_t variants) { return variants & static_cast<int32_t>(GetAppContentType()); }
  // None when this variant has nothing, or something else.
  template <class T>
  engine::Ref<T> content() {
    for (const engine::Ref<AppContent>& entry : contents)
      if (!content_ && entry && entry->contentType == GetAppContentType()) content_ = entry;
    return content_.As<T>();
  }

  // For who builds a variant: takes out what the others have, and puts it back.
  Contents NullifyContent(AppContentSelectorEnum variant);
  void RestoreContent(const Contents& entries);
  static AppContentSelectorEnum DefineSymbolsToAppContentType(std::string_view defineSymbols);

  Contents contents;

 private:
  engine::Ref<AppContent> content_;
};

// Its object is off in variants that aren't in the mask.
class AppContentSelectorGODisabler final : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override { f("contentWhenEnabled", contentWhenEnabled); }
  void OnCreate() override {
    if (!AppContentSelector::IsIn(contentWhenEnabled)) Owner().SetActive(false);
  }

 private:
  int32_t contentWhenEnabled = 0;
};

// Its object looks different in the variants of the mask.
class AppContentSelectorMeshChanger final : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override {
    f("contentWhenEnabled", contentWhenEnabled), f("mesh", mesh), f("material", material);
  }
  void OnCreate() override;

 private:
  int32_t contentWhenEnabled = 0;
  engine::Ref<engine::Mesh> mesh;
  engine::Ref<engine::Material> material;
};

}  // namespace Greenvat
