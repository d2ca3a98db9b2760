#pragma once
// A soft figure, written as text: one smooth mesh with bones, blend shapes and crisp colours. The packer
// makes the mesh, and a template of the same name with the bones and sockets. content/README.md tells how it
// is written.
#include <memory>
#include <string>

#include "engine/content/Premade.h"
#include "engine/render/Mesh.h"
#include "toolkit/bodies/build/BodyText.h"
#include "toolkit/bodies/motion/ClipShelf.h"

namespace Toolkit {

class Body final : public engine::Mesh, public engine::Premade {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnLoaded() override;
  std::string Make() const override;
  int MakerVersion() const override { return 4; }
  void MakeNow();  // without the packer

  const BodyPlan& Plan() const { return *plan_; }
  // Shared by all copies of the figure, and made when they are first asked for.
  ClipShelf& Clips() const { return *clips_; }

 private:
  BodyBuild::BodyText text_;
  BodyBuild::Skeleton skeleton_;
  std::unique_ptr<BodyPlan> plan_;
  std::unique_ptr<ClipShelf> clips_;
};

}  // namespace Toolkit
