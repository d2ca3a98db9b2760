#pragma once
// Makes flows and the loaders of screens. An app may put its own class in the place of one of the store's:
//   factory.Register<OnboardingCoordinator, VornaletOnboardingCoordinator>();
#include <functional>
#include <map>
#include <memory>
#include <stdexcept>
#include <string>
#include <typeindex>

#include "framework/parents/screens/views/ViewLoader.h"

namespace MirelStore {

class Coordinator;

class StoreFactory {
 public:
  explicit StoreFactory(engine::Ref<engine::SceneObject> rootTransform = {})
      : m_RootTransform(std::move(rootTransform)) {}

  // A later one takes the place of an earlier one.
  template <class Requested, class Created>
  void Register() {
    static_assert(std::is_base_of_v<Requested, Created>);
    if constexpr (std::is_abstract_v<Created>)
      throw std::invalid_argument(
          "[MirelStore] StoreFactory : cannot register interface or abstract types as factory.");
    else if constexpr (std::is_base_of_v<View, Created>)
      m_ViewTypes.insert_or_assign(typeid(Requested), &typeid(Created));
    else
      m_CoordinatorMakers[typeid(Requested)] = [] { return std::make_shared<Created>(); };
  }

  template <class C>
  std::shared_ptr<C> CreateCoordinator(const std::string& context = {}) {
    auto maker = m_CoordinatorMakers.find(typeid(C));
    std::shared_ptr<C> coordinator = maker == m_CoordinatorMakers.end()
                                         ? std::make_shared<C>()
                                         : std::static_pointer_cast<C>(maker->second());
    coordinator->Context = context.empty() ? "Unknown" : context;
    return coordinator;
  }

  // With the template that the settings name for the screen's class, or with another one.
  template <class V>
  std::shared_ptr<ViewLoader<V>> CreateViewLoader() {
    return CreateViewLoader<V>(TemplateOf(typeid(V)));
  }
  template <class V>
  std::shared_ptr<ViewLoader<V>> CreateViewLoader(const std::string& viewGuid) {
    return CreateViewLoader<V>(GetResourceReference(viewGuid));
  }
  template <class V>
  std::shared_ptr<ViewLoader<V>> CreateViewLoader(IViewLoader::TemplateReference viewTemplate) {
    return std::make_shared<ViewLoader<V>>(std::move(viewTemplate), m_RootTransform);
  }
  static IViewLoader::TemplateReference GetResourceReference(const std::string& guid);  // none if unknown

 private:
  IViewLoader::TemplateReference TemplateOf(const std::type_info& view) const;
  engine::Ref<engine::SceneObject> m_RootTransform;
  std::map<std::type_index, const std::type_info*> m_ViewTypes;
  std::map<std::type_index, std::function<std::shared_ptr<Coordinator>()>> m_CoordinatorMakers;
};

}  // namespace MirelStore
