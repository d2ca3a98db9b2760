/*
 * Keeps one untyped pointer for each type in a static map, behind the typed templates. The map
 * doesn't own the services: nothing here deletes them, so each must live as long as its entry is
 * used.
 */
#include "framework/parents/flows/services/StoreServices.h"

#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "engine/core/Type.h"
#include "framework/parents/flows/services/StoreContext.h"

using namespace engine;

namespace MirelStore {

void StoreServices::Register(const std::type_info& type, void* service) {
  // try_emplace leaves an existing entry alone, so a second registration only leads to the
  // warning.
  if (services_.try_emplace(type, service).second) return;
  Log::Warning(Format("StoreService : a service was already registed for this type. ({0})", ClassName(type)),
               StoreContext::Store());
}

void* StoreServices::Get(const std::type_info& type) {
  auto found = services_.find(type);
  if (found != services_.end()) return found->second;
  Log::Warning(Format("StoreService {0} not available. (ex = {1})", ClassName(type), "it is not registered"),
               StoreContext::Store());
  return nullptr;
}

}  // namespace MirelStore
