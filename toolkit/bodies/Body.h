#pragma once
// A soft figure, written as text: one smooth mesh with bones, blend shapes and crisp colours. The packer
// makes the mesh, and a template of the same name with the bones and sockets. content/README.md tells how it
// is written.
#include <string>

#include "engine/content/Premade.h"
#include "engine/render/Mesh.h"
#include "toolkit/bodies/build/BodyText.h"

namespace Toolkit {

class Body final : public engine::Mesh, public engine::Premade {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnLoaded() override;
  std::string Make() const override;
  int MakerVersion() const override { return 1; }
  // For tools, as only the text has it.
  const BodyBuild::BodyText& Text() const { return text_; }

 private:
  BodyBuild::BodyText text_;
};

}  // namespace Toolkit
