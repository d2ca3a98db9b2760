#pragma once
// Furniture that one can walk in front of and behind.
#include <memory>

#include "modules/Hushwick/movement/DepthHandler.h"

namespace Hushwick {

class DepthObjectContainer : public Container {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnEnable() override;
  void OnDisable() override { depthHandler_.reset(); }
  DepthHandler* GetDepthHandler() const { return depthHandler_.get(); }

 private:
  std::string boxName = "DepthArea";
  DepthHandler::Options options_{true};
  bool forceDepth = false;
  float forceDepthValue = -1;
  std::unique_ptr<DepthHandler> depthHandler_;
};

}  // namespace Hushwick
