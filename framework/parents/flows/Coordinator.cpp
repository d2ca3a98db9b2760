#include "framework/parents/flows/Coordinator.h"

#include <stdexcept>

#include "framework/parents/flows/CoordinatorRunner.h"
#include "framework/parents/flows/model/StoreModel.h"
#include "framework/parents/flows/services/StoreServices.h"

namespace MirelStore {

template <class T>
static T& Service() {
  if (T* service = StoreServices::Get<T>()) return *service;
  throw std::logic_error("A flow runs before the store has started.");
}

CoordinatorRunner& Coordinator::Runner() { return Service<CoordinatorRunner>(); }
StoreFactory& Coordinator::Factory() { return Service<StoreFactory>(); }
IStoreModel& Coordinator::Model() { return Service<IStoreModel>(); }

void Coordinator::Open(std::shared_ptr<IViewLoader> loader, bool keepPrevious) {
  Runner().OpenView(std::move(loader), true, keepPrevious);
}

}  // namespace MirelStore
