/*
 * Splits a menu entry into an abstract asset, which holds the view data, and a content-backed
 * kind, which supplies identity, novelty and activation. The menu works through the base class: it
 * reads the view assets, keys its maps by Identifier() and calls OnActivated() on a launch. In the
 * content kind one reference serves twice, as the source of the identifier and as the target of
 * the navigation.
 */
#pragma once
// A module as the menu knows it: its pictures, its music, and what a launch does.
#include <string>

#include "engine/core/Fields.h"
#include "engine/scene/Asset.h"
#include "framework/app/toys/ContentInfo.h"

namespace engine {
class AudioClip;
}
namespace MirelLocalization {
class LocalizedStringDefinition;
}

namespace VornaletBundle {

struct MenuModuleViewData {
  engine::Ref<engine::SceneObject> m_IconPrefab;
  // Opaque green until the asset gives another colour.
  engine::Color m_IconBackgroundColor{0, 1, 0, 1};
  engine::Ref<engine::SceneObject> m_HighlightPrefab;  // the preview
  engine::Ref<engine::AudioClip> m_Music;
  engine::Ref<engine::Asset> m_TreasureSkin;
  void Fields(engine::FieldVisitor& f);
};

class MenuModuleInfo : public engine::Asset {
 public:
  // An override has to call this one, or the view assets are no longer visited.
  void Fields(engine::FieldVisitor& f) override { f("m_ViewAssets", m_ViewAssets); }
  const MenuModuleViewData& ViewAssets() const { return m_ViewAssets; }
  virtual std::string Identifier() const = 0;  // empty: can't be shown
  virtual bool IsNew() const = 0;
  virtual void OnActivated() = 0;

 private:
  MenuModuleViewData m_ViewAssets;
};

// A play module.
class ContentMenuModuleInfo : public MenuModuleInfo {
 public:
  void Fields(engine::FieldVisitor& f) override;
  const engine::Ref<VornaletApp::ContentInfo>& ContentInfo() const { return m_ContentInfo; }
  const engine::Ref<MirelLocalization::LocalizedStringDefinition>& LocalizedContentName() const {
    return m_LocalizedContentName;
  }
  std::string Identifier() const override {
    return m_ContentInfo ? m_ContentInfo->SubmoduleName() : std::string();
  }
  bool IsNew() const override { return m_IsNew; }
  void OnActivated() override { NavigateToContent(); }
  void NavigateToContent();

 private:
  engine::Ref<VornaletApp::ContentInfo> m_ContentInfo;
  engine::Ref<MirelLocalization::LocalizedStringDefinition> m_LocalizedContentName;
  bool m_IsNew = false;
};

}  // namespace VornaletBundle
