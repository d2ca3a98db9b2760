/*
 * Holds the app's navigation setup in an asset and gives read access to it. A ProjectOptions
 * component refers to that asset and tells through AllContentInfo() which modules there are: one
 * subclass takes them from a ContentLibrary, the other has a single one. Code that needs the setup
 * starts from the static lookups Instance() and CurrentProjectOptions(). The getters of
 * ProjectInfo return references into the asset, so they hold no longer than the asset does.
 */
#pragma once
// Which scenes, transitions and modules the app has: a bundle of modules, or a single one on its own.
#include <string>
#include <vector>

#include "engine/scene/Component.h"
#include "framework/app/toys/ContentInfo.h"
#include "framework/delivery/assets/SceneReference.h"
#include "framework/play/navigation/SceneTransition.h"

namespace VornaletApp {

class ProjectInfo : public engine::Asset {
 public:
  using SceneReference = MirelCore::SceneReference;
  using Transition = engine::Ref<MirelNavigation::SceneTransition>;
  using Template = engine::Ref<engine::SceneObject>;
  void Fields(engine::FieldVisitor& f) override;
  static engine::Ref<ProjectInfo> Instance();  // none when the app isn't configured

  const SceneReference& MainScene() const { return m_MainScene; }  // the menu
  const SceneReference& NavigateToContentScene() const { return m_NavigateToContentScene; }
  const Transition& NavigateToContentTransition() const { return m_NavigateToContentTransition; }
  const Template& NavigateToContentLoadingSpinner() const { return m_NavigateToContentLoadingSpinner; }
  const SceneReference& NavigateToProjectScene() const { return m_NavigateToProjectScene; }
  const Transition& NavigateToProjectTransition() const { return m_NavigateToProjectTransition; }
  const Template& NavigateToProjectLoadingSpinner() const { return m_NavigateToProjectLoadingSpinner; }
  const SceneReference& NavigateToErrorScene() const { return m_NavigateToErrorScene; }
  const Transition& NavigateToErrorTransition() const { return m_NavigateToErrorTransition; }
  const std::vector<std::string>& AllProjectAssetBundleNames() const { return m_ProjectAssetBundleNames; }

 private:
  // A member added here must also be named in ProjectInfo::Fields(), or the visitor doesn't get to
  // see it.
  SceneReference m_MainScene, m_NavigateToContentScene, m_NavigateToProjectScene, m_NavigateToErrorScene;
  Transition m_NavigateToContentTransition, m_NavigateToProjectTransition, m_NavigateToErrorTransition;
  Template m_NavigateToContentLoadingSpinner, m_NavigateToProjectLoadingSpinner;
  std::vector<std::string> m_ProjectAssetBundleNames;
};

// On the settings template of the active platform.
class ProjectOptions : public engine::Component {
 public:
  // Both subclasses call this first in their own Fields(), so m_ProjectInfo is visited before what
  // they add.
  void Fields(engine::FieldVisitor& f) override { f("m_ProjectInfo", m_ProjectInfo); }
  // The return type needs its namespace, because inside this class the plain name means this
  // getter.
  const engine::Ref<VornaletApp::ProjectInfo>& ProjectInfo() const { return m_ProjectInfo; }
  virtual std::vector<engine::Ref<ContentInfo>> AllContentInfo() const = 0;
  static engine::Ref<ProjectOptions> CurrentProjectOptions();
  static bool IsStandalone();

 private:
  engine::Ref<VornaletApp::ProjectInfo> m_ProjectInfo;
};

// Without a library it counts as having no modules: the list is empty, IndexOf() gives -1 and
// GetContentInfo() an empty reference.
class BundleProjectOptions : public ProjectOptions {
 public:
  void Fields(engine::FieldVisitor& f) override;
  std::vector<engine::Ref<ContentInfo>> AllContentInfo() const override;
  engine::Ref<ContentInfo> GetContentInfo(const engine::Type& type) const;
  int IndexOf(const engine::Type& type) const;  // -1 when no module has it

 private:
  engine::Ref<ContentLibrary> m_ContentLibrary;
};

class StandaloneProjectOptions : public ProjectOptions {
 public:
  void Fields(engine::FieldVisitor& f) override;
  // Has one entry even when m_ContentInfo isn't set, so check the entry and not just the size of
  // the list.
  std::vector<engine::Ref<ContentInfo>> AllContentInfo() const override { return {m_ContentInfo}; }

 private:
  engine::Ref<ContentInfo> m_ContentInfo;
};

}  // namespace VornaletApp
