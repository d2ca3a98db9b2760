/*
 * Looks up components through the engine and logs an error when nothing is found. The empty result
 * is still handed back, so the error doesn't stop the caller: whoever goes on to use it must check
 * it or be sure of the scene.
 */
#pragma once
// Components that an object can't do without: the log tells which one is missing, and where.
#include "engine/core/Log.h"
#include "engine/core/Type.h"
#include "engine/scene/Component.h"

namespace Periodo {

// T appears in no argument, so each caller has to name it.
template <class T>
std::string Missing(const std::string& what, const std::string& where, const engine::Component& on) {
  return "Required " + what + " " + engine::ClassName(typeid(T)) + where + on.OwnerName();
}

template <class T>
engine::Ref<T> GetRequiredComponent(const engine::Component& behaviour) {
  engine::Ref<T> found = behaviour.Get<T>();
  if (!found) engine::Log::Error(Missing<T>("component", " is missing on ", behaviour));
  return found;
}

template <class T>
engine::Ref<T> GetRequiredComponentInChildren(const engine::Component& behaviour) {
  engine::Ref<T> found = behaviour.GetBelow<T>();
  if (!found) engine::Log::Error(Missing<T>("component", " is missing amongst the children of ", behaviour));
  return found;
}

template <class T>
std::vector<engine::Ref<T>> GetRequiredComponentsInChildren(const engine::Component& behaviour) {
  std::vector<engine::Ref<T>> found = behaviour.GetAllBelow<T>();
  if (found.empty())
    engine::Log::Error(Missing<T>("components", " is missing amongst the children of ", behaviour));
  return found;
}

}  // namespace Periodo
