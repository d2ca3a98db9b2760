#pragma once
// Opens one screen once: it loads the view's template, and tells whoever asked for the screen how it fares.
#include <memory>
#include <string>

#include "engine/core/Event.h"
#include "engine/core/Type.h"
#include "framework/delivery/assets/ResourceReference.h"
#include "framework/parents/screens/views/View.h"

namespace MirelStore {

class IViewLoader {
 public:
  using TemplateReference = engine::Ref<MirelCore::ResourceReference>;
  // Without a template there is never a view.
  IViewLoader(TemplateReference viewTemplate, engine::Ref<engine::SceneObject> parent)
      : m_Template(std::move(viewTemplate)), m_Transform(std::move(parent)) {}
  virtual ~IViewLoader() = default;

  const TemplateReference& Template() const { return m_Template; }
  void SetTemplate(TemplateReference viewTemplate) { m_Template = std::move(viewTemplate); }
  const engine::Ref<engine::SceneObject>& Transform() const { return m_Transform; }  // it is placed below
  engine::Ref<MirelStore::View> View() const { return m_View; }  // none until it is loaded, or if that failed
  virtual std::string Name() const = 0;                          // of the class of screen

  void InvalidateView() { m_ViewInvalidated = true; }  // the next LoadView with a template loads afresh
  bool ViewInvalidated() const { return m_ViewInvalidated; }
  engine::Routine LoadView() { return LoadView(m_View ? nullptr : m_Template); }
  engine::Routine LoadView(TemplateReference viewTemplate);  // the view sleeps until the runner wakes it
  void UnloadView();
  // There is no view: whoever waits for an answer from it goes on here. The screen counts as closed by then.
  engine::Action OnViewDidFailAction;

  virtual void OnViewDidLoad() = 0;
  virtual void OnViewWillAppear(bool animated) = 0;
  virtual void OnViewDidAppear(bool animated) = 0;
  virtual void OnViewWillDisappear(bool animated) = 0;
  virtual void OnViewDidDisappear(bool animated) = 0;

 protected:
  virtual engine::Ref<MirelStore::View> FindView(const engine::SceneObject& object) const = 0;
  engine::Ref<MirelStore::View> m_View;

 private:
  TemplateReference m_Template;
  engine::Ref<engine::SceneObject> m_Transform;
  bool m_ViewInvalidated = false;
};

template <class T>
class ViewLoader : public IViewLoader {
 public:
  using IViewLoader::IViewLoader;
  using Callback = engine::Delegate<void(T&)>;
  Callback OnViewDidLoadAction, OnViewWillAppearAction, OnViewDidAppearAction, OnViewWillDisappearAction,
      OnViewDidDisappearAction;
  std::string Name() const override { return engine::ClassName(typeid(T)); }

  void OnViewDidLoad() override { Tell(OnViewDidLoadAction); }
  void OnViewWillAppear(bool animated) override {
    Tell(OnViewWillAppearAction);
    if (m_View) m_View->OnWillAppear(animated);
    if (m_View) m_View->Repaint();
  }
  void OnViewDidAppear(bool animated) override {
    Tell(OnViewDidAppearAction);
    if (m_View) m_View->OnDidAppear(animated);
  }
  void OnViewWillDisappear(bool animated) override {
    Tell(OnViewWillDisappearAction);
    if (m_View) m_View->OnWillDisappear(animated);
  }
  void OnViewDidDisappear(bool animated) override {
    Tell(OnViewDidDisappearAction);
    if (m_View) m_View->OnDidDisappear(animated);
  }

 protected:
  engine::Ref<MirelStore::View> FindView(const engine::SceneObject& object) const override {
    return object.Get<T>();
  }

 private:
  void Tell(const Callback& callback) {
    if (engine::Ref<T> view = m_View.template As<T>()) callback(*view);
  }
};

}  // namespace MirelStore
