#pragma once
// What the app knows of a play module: its main scene, its engine settings, how it is loaded, and what it
// does around its activation. Each module derives its own from AssetBundlesContentInfo.
#include <memory>
#include <string>
#include <vector>

#include "engine/core/Math.h"
#include "framework/app/toys/ContentLoader.h"
#include "framework/app/toys/EngineSettings.h"
#include "framework/delivery/assets/SceneReference.h"
#include "framework/delivery/assets/SubmoduleMap.h"

namespace VornaletApp {

class ContentInfo : public MirelCore::SubmoduleInfo {
 public:
  void Fields(engine::FieldVisitor& f) override;
  virtual MirelCore::SceneReference MainScene() const { return m_MainScene; }
  // Any of these may be none: the defaults then apply.
  const engine::Ref<VornaletApp::DynamicsManager>& DynamicsManager() const { return m_DynamicsManager; }
  const engine::Ref<VornaletApp::Physics2DSettings>& Physics2DSettings() const { return m_Physics2DSettings; }
  const engine::Ref<VornaletApp::TagManager>& TagManager() const { return m_TagManager; }
  const engine::Ref<VornaletApp::TimeManager>& TimeManager() const { return m_TimeManager; }

  // What the screen fades to on the way into the module and out of it: the colour with which it begins. Without
  // opacity it is the app's own.
  const engine::Color& FadeColor() const { return m_FadeColor; }

  ProgressReport& LoadProgressReport() { return m_ProgressReport; }
  engine::Routine LoadContent(engine::Component* runner);
  engine::Routine UnloadContent(engine::Component* runner);
  void ReleaseContent();
  VornaletApp::ContentLoaderError ContentLoaderError() const;
  std::string ContentLoaderErrorMessage() const;

 protected:
  virtual std::unique_ptr<IContentLoader> CreateContentLoader(
      ProgressReport& report) = 0;  // none: nothing to load
  // Overrides call the base first. Undo in the last two only what the first did: a load may fail in between.
  virtual void OnWillActivateContent() {}
  virtual void OnDidActivateContent() {}
  virtual void OnWillDeactivateContent() {}
  virtual void OnDidDeactivateContent() {}

 private:
  MirelCore::SceneReference m_MainScene;
  engine::Ref<VornaletApp::DynamicsManager> m_DynamicsManager;
  engine::Ref<VornaletApp::Physics2DSettings> m_Physics2DSettings;
  engine::Ref<VornaletApp::TagManager> m_TagManager;
  engine::Ref<VornaletApp::TimeManager> m_TimeManager;
  engine::Color m_FadeColor{0, 0, 0, 0};
  std::unique_ptr<IContentLoader> m_ContentLoader;
  ProgressReport m_ProgressReport;
};

// A module that comes as one bundle of resources and one of scenes. They are called like its folder, unless
// content says otherwise.
class AssetBundlesContentInfo : public ContentInfo {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnLoaded() override;
  const std::string& ResourceAssetBundleName() const { return m_ResourceAssetBundleName; }
  const std::string& SceneAssetBundleName() const { return m_SceneAssetBundleName; }

 protected:
  std::unique_ptr<IContentLoader> CreateContentLoader(ProgressReport& report) override;

 private:
  std::string m_ResourceAssetBundleName, m_SceneAssetBundleName;
};

// All modules of the bundle, in its order.
class ContentLibrary : public engine::Asset {
 public:
  void Fields(engine::FieldVisitor& f) override { f("m_ContentInfo", m_ContentInfo); }
  const std::vector<engine::Ref<VornaletApp::ContentInfo>>& ContentInfo() const { return m_ContentInfo; }

 private:
  std::vector<engine::Ref<VornaletApp::ContentInfo>> m_ContentInfo;
};

// A module's own layer names, turned into the engine's layers. `map` is its table: name by number.
class LayerMask {
 public:
  static int NameToLayer(const std::vector<std::string>& map, const std::string& name);  // -1 when absent
  static std::string LayerToName(const std::vector<std::string>& map, int layer);
  static uint32_t GetMask(const std::vector<std::string>& map, const std::vector<std::string>& names);
};

// For modules that are played upright. Calls are paired.
class PortraitAppHelper {
 public:
  static void TransitionIntoPortraitApp();
  static void TransitionOutOfPortraitApp();
};

}  // namespace VornaletApp
