#pragma once
// Makes of a mix what it does to the monster, and stages the moment when that happens.
#include <deque>

#include "modules/Creakhall/laboratory/LabSkin.h"
#include "toolkit/loop/MasterBehaviour.h"

namespace Creakhall {

class LabMixingController : public Toolkit::MasterBehaviour {
 public:
  void Fields(engine::FieldVisitor& f) override { f("labFluidHub", labFluidHub); }
  LabMixResult GetLabMixResult(const LabMix& mix) const { return labFluidHub->GetLabMixResult(mix); }
  LabMixLook GetLook(const LabMix& mix) const;         // of the liquid
  void ApplyAnimationSetOnMonster(const LabMix& mix);  // a balloon is on its way
  void PrepareMixResultOnMonster(const LabMix& mix) { mixWaitList_.push_back(mix); }  // it has hit
  size_t GetPendingTransformations() const { return mixWaitList_.size(); }
  void ApplyMixResultOnMonster();            // the next one takes effect
  void LoadMixOnMonster(const LabMix& mix);  // without a show
  // What has hit it already counts, if somebody leaves at that moment.
  const LabMix& GetLastAppliedMix() const {
    return mixWaitList_.empty() ? lastAppliedMix_ : mixWaitList_.back();
  }

  // For developers: a recipe at once, and the last mix once more.
  const LabFluidDataHub& Fluids() const { return *labFluidHub; }
  void ApplyMix(const LabFluidSpecialMixData& special);
  void ApplyDebug();

 private:
  void ApplyResultOnMonster(const LabMix& mix, engine::RandomSource random, bool animate);
  void Shake() const;
  void CountDeeds(const LabMix& mix) const;
  engine::Ref<LabFluidDataHub> labFluidHub;
  LabMix lastAppliedMix_;
  std::deque<LabMix> mixWaitList_;
};

}  // namespace Creakhall
