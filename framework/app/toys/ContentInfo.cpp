/*
 * Ties a module's description to its loading. Each load makes a new loader and keeps it, and
 * unloading, releasing and asking for errors go to that kept loader. For modules made of bundles,
 * the loader's events are wired to the activation hooks and to the analytics, so the loader needs
 * to know of neither. The rest turns module layer names into engine masks and keeps a stack of
 * screen rotations.
 */
#include "framework/app/toys/ContentInfo.h"

#include <algorithm>

#include "engine/content/ContentPath.h"
#include "engine/core/Log.h"
#include "engine/scene/Layers.h"
#include "framework/app/toys/ContentAnalyticsService.h"
#include "framework/app/toys/ScreenRotation.h"

using namespace engine;

namespace VornaletApp {

// --- ContentInfo

void ContentInfo::Fields(FieldVisitor& f) {
  f("m_MainScene", m_MainScene);
  f("m_DynamicsManager", m_DynamicsManager);
  f("m_Physics2DSettings", m_Physics2DSettings);
  f("m_TagManager", m_TagManager);
  f("m_TimeManager", m_TimeManager);
  f("m_FadeColor", m_FadeColor);
}

Routine ContentInfo::LoadContent(Component* runner) {
  // The loader writes to this same report, so the last load's steps must be gone before it starts;
  // until the first step the total is 0.
  m_ProgressReport.Reset();
  // Replaces the previous loader; destroying an AssetBundlesContentLoader releases the bundles it
  // still holds.
  m_ContentLoader = CreateContentLoader(m_ProgressReport);
  if (m_ContentLoader) co_await m_ContentLoader->Load(runner);
}

Routine ContentInfo::UnloadContent(Component* runner) {
  if (m_ContentLoader) co_await m_ContentLoader->Unload(runner);
}

void ContentInfo::ReleaseContent() {
  if (m_ContentLoader) m_ContentLoader->Release();
}

ContentLoaderError ContentInfo::ContentLoaderError() const {
  return m_ContentLoader ? m_ContentLoader->Error() : VornaletApp::ContentLoaderError::None;
}
std::string ContentInfo::ContentLoaderErrorMessage() const {
  return m_ContentLoader ? m_ContentLoader->ErrorMessage() : std::string();
}

// --- AssetBundlesContentInfo

void AssetBundlesContentInfo::Fields(FieldVisitor& f) {
  ContentInfo::Fields(f);
  f("m_ResourceAssetBundleName", m_ResourceAssetBundleName);
  f("m_SceneAssetBundleName", m_SceneAssetBundleName);
}

void AssetBundlesContentInfo::OnLoaded() {
  // For toys/ball/info.asset the folder is toys/ball. Names set in content are kept below; just
  // the empty ones are derived from it.
  const std::string folder = AssetPath().substr(0, AssetPath().rfind('/'));
  if (m_ResourceAssetBundleName.empty()) m_ResourceAssetBundleName = ContentPath::BundleName(folder, false);
  if (m_SceneAssetBundleName.empty()) m_SceneAssetBundleName = ContentPath::BundleName(folder, true);
}

std::unique_ptr<IContentLoader> AssetBundlesContentInfo::CreateContentLoader(ProgressReport& report) {
  using Analytics = ContentAnalyticsService;
  auto loader = std::make_unique<AssetBundlesContentLoader>(report, m_ResourceAssetBundleName,
                                                            m_SceneAssetBundleName, MainScene());
  // The handlers keep a pointer to this info, so the loader must not outlive it. The hook runs
  // before the clock starts, so its time isn't part of the measured load.
  loader->ContentLoaderWillLoadContent.Add([this](IContentLoader*) {
    OnWillActivateContent();
    Analytics::TrackContentLoadAssetBundlesStart(*this);
  });
  loader->ContentLoaderDidLoadContent.Add([this](IContentLoader*, bool success) {
    if (success) OnDidActivateContent();
    Analytics::TrackContentLoadAssetBundlesExit(success);
  });
  loader->ContentLoaderWillLoadMainScene.Add(
      [this](IContentLoader*) { Analytics::TrackContentLoadMainSceneStart(*this); });
  loader->ContentLoaderDidLoadMainScene.Add(
      [](IContentLoader*, bool success) { Analytics::TrackContentLoadMainSceneExit(success); });
  loader->ContentLoaderAssetBundleError.Add(
      [this](IContentLoader* l, const std::string& bundle, const std::string& adaptor) {
        Analytics::TrackAssetBundleContentError("AssetBundlesContentLoader", SubmoduleName(),
                                                NameOf(l->Error()), bundle, adaptor, l->ErrorMessage());
      });
  loader->ContentLoaderWillUnloadContent.Add([this](IContentLoader*) { OnWillDeactivateContent(); });
  loader->ContentLoaderDidUnloadContent.Add([this](IContentLoader*, bool success) {
    if (success) OnDidDeactivateContent();
  });
  return loader;
}

// --- LayerMask

int LayerMask::NameToLayer(const std::vector<std::string>& map, const std::string& name) {
  // The position in the table is the layer number: with Default and Ball in that order, Ball gives
  // 1. Of equal names the first counts.
  auto found = std::find(map.begin(), map.end(), name);
  return found == map.end() ? -1 : static_cast<int>(found - map.begin());
}

std::string LayerMask::LayerToName(const std::vector<std::string>& map, int layer) {
  // Numbers outside 0 to 31 are logged; one within that range but past the table's end gives an
  // empty text silently.
  if (layer < 0 || layer > 31) Log::Error("Layer index is out of bounds: " + std::to_string(layer));
  return layer >= 0 && layer < static_cast<int>(map.size()) ? map[layer] : std::string();
}

uint32_t LayerMask::GetMask(const std::vector<std::string>& map, const std::vector<std::string>& names) {
  uint32_t mask = 0;
  // Each name goes through its number in the module's table to the engine's name for that number.
  // Unknown names give -1 and add no bit.
  for (const std::string& name : names)
    if (int layer = NameToLayer(map, name); layer >= 0 && layer < 32)
      mask |= Layers::Mask({Layers::Name(layer)});
  return mask;
}

// --- PortraitAppHelper

static std::vector<ScreenRotation> saved;

void PortraitAppHelper::TransitionIntoPortraitApp() {
  // Saved before portrait is applied, and on a stack, so nested calls are undone in reverse order.
  saved.push_back(ScreenRotation::Current());
  ScreenRotation::PortraitOnly().Apply();
}

void PortraitAppHelper::TransitionOutOfPortraitApp() {
  if (saved.empty()) return;
  saved.back().Apply();
  saved.pop_back();
}

}  // namespace VornaletApp
