#pragma once
// Whether the device has a network. Flows wait for it before they ask a server; it contacts none.
#include <memory>

#include "framework/parents/flows/requests/StoreOperation.h"

namespace MirelStore {

enum class InternetReachability {
  Unknown,
  NotReachable,
  ReachableViaCarrierDataNetwork,
  ReachableViaLocalAreaNetwork
};
enum class InternetReachabilityOperationError { None };

class IInternetReachabilityOperation : public StoreOperation<InternetReachabilityOperationError> {
 public:
  InternetReachability Reachability() const { return m_Reachability; }
  bool IsReachable() const {
    return m_Reachability == InternetReachability::ReachableViaCarrierDataNetwork ||
           m_Reachability == InternetReachability::ReachableViaLocalAreaNetwork;
  }

 protected:
  InternetReachability m_Reachability = InternetReachability::Unknown;
};

class InternetReachabilityOperation : public IInternetReachabilityOperation {
 public:
  using Ref = std::shared_ptr<InternetReachabilityOperation>;
  static Ref Start();
  static bool HasNetwork();  // right now

 private:
  static engine::Routine Run(Ref self);
};

}  // namespace MirelStore
