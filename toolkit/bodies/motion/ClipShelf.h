#pragma once
// The clips that were made for one figure so far: all its copies share them.
#include <list>
#include <string>

#include "engine/animation/AnimatorController.h"
#include "toolkit/bodies/motion/Moves.h"

namespace Toolkit {

class ClipShelf {
 public:
  ClipShelf(const BodyPlan& plan, const engine::MeshLists& mesh) : plan_(plan), mesh_(mesh) {}
  // Made when it is first asked for. Null when the moves have no such clip.
  const MadeClip* Find(const engine::Ref<Moves>& moves, const std::string& clip, const Manner& manner);

 private:
  struct Made {
    engine::Ref<Moves> moves;
    std::string name;
    Manner manner;
    MadeClip clip;
  };
  const BodyPlan& plan_;
  const engine::MeshLists& mesh_;
  std::list<Made> made_;
};

// The states of a controller that many figures share, with the clips of one of them.
class BodyController final : public engine::AnimatorController {
 public:
  BodyController(engine::Ref<engine::AnimatorController> states, ClipShelf& clips, engine::Ref<Moves> moves,
                 const Manner& manner)
      : states_(std::move(states)), clips_(clips), moves_(std::move(moves)), manner_(manner) {}

  const engine::AnimatorGraph& Graph() const override { return states_->Graph(); }
  const std::vector<Behaviour>& Behaviours() const override { return states_->Behaviours(); }
  engine::Ref<engine::AnimationClip> FindClip(const std::string& name) const override;
  std::vector<engine::Ref<engine::AnimationClip>> Clips() const override;

 private:
  engine::Ref<engine::AnimatorController> states_;
  ClipShelf& clips_;
  engine::Ref<Moves> moves_;
  Manner manner_;
};

}  // namespace Toolkit
