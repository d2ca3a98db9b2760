#pragma once
// Opens one screen once: it loads the view's template, and tells whoever asked for the screen how it fares.
#include <memory>
#include <string>

#include "engine/core/Event.h"
#include "framework/mirelstore/View.h"

namespace MirelStore {

class ViewLoader {
 public:
  using Callback = engine::Delegate<void(MirelStore::View&)>;
  // The template of that name in the resource store's folder "store".
  explicit ViewLoader(std::string name) : m_Name(std::move(name)) {}

  const std::string& Name() const { return m_Name; }
  const engine::Ref<MirelStore::View>& View() const {
    return m_View;
  }  // none until it is loaded, or when that failed
  Callback OnViewDidLoadAction, OnViewWillAppearAction, OnViewDidAppearAction, OnViewWillDisappearAction,
      OnViewDidDisappearAction;

  // Asleep below the parent.
  engine::Routine LoadView(engine::Ref<engine::SceneObject> parent);
  void OnViewDidLoad();
  void OnViewWillAppear(bool animated);
  void OnViewDidAppear(bool animated);
  void OnViewWillDisappear(bool animated);
  void OnViewDidDisappear(bool animated);

 private:
  std::string m_Name;
  engine::Ref<MirelStore::View> m_View;
};

}  // namespace MirelStore
