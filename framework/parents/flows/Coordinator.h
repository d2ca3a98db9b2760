#pragma once
// A flow of screens: the parental gate, the first start, signing in. It runs once. What it gives to screens
// as callbacks holds it alive: they are made with Step().
#include <memory>
#include <string>

#include "engine/core/Event.h"
#include "engine/core/Routine.h"
#include "framework/parents/flows/StoreFactory.h"
#include "framework/parents/screens/views/ViewLoader.h"

namespace MirelStore {

class CoordinatorRunner;
class IStoreModel;

class Coordinator : public std::enable_shared_from_this<Coordinator> {
 public:
  virtual ~Coordinator() = default;
  std::string Context = "Unknown";  // where it was opened from, for analytics
  virtual engine::Routine RunImpl() = 0;

 protected:
  // What every flow works with.
  static CoordinatorRunner& Runner();
  static StoreFactory& Factory();
  static IStoreModel& Model();

  template <class T>
  std::shared_ptr<T> Self() {
    return std::static_pointer_cast<T>(shared_from_this());
  }
  // A later step of this flow.
  template <class T>
  engine::Action Step(void (T::*step)()) {
    return [self = Self<T>(), step] { (*self.*step)(); };
  }

  // Opens a screen in place of the one in front. `wire` gives it its actions. When it can't be shown the flow
  // goes on with `otherwise`, so that nobody waits for an answer that never comes.
  template <class V>
  void Open(engine::Delegate<void(V&)> wire, engine::Action otherwise, bool keepPrevious = false) {
    std::shared_ptr<ViewLoader<V>> loader = Factory().CreateViewLoader<V>();
    loader->OnViewDidLoadAction = std::move(wire);
    loader->OnViewDidFailAction = std::move(otherwise);
    Open(std::move(loader), keepPrevious);
  }
  static void Open(std::shared_ptr<IViewLoader> loader, bool keepPrevious = false);
};

}  // namespace MirelStore
