#pragma once
// An asset that takes long to work out from its text. The packer does it, keeps the result until the text
// changes, and stores it beside the asset: play only reads it. Such an asset is a file of its own.
//
//   class Food : public Mesh, public Premade {
//     void Fields(FieldVisitor& f) override { f("m_Parts", m_Parts), Premade::Fields(f); }
//     void OnLoaded() override { if (m_Made) Read(m_Made->Bytes()); }
#include <string>

#include "engine/core/Fields.h"
#include "engine/scene/Asset.h"

namespace engine {

class Premade {
 public:
  virtual ~Premade() = default;
  // From the stored fields alone. The packer calls it beside others on any thread, where no objects may be
  // made. Throws std::runtime_error with what is wrong.
  virtual std::string Make() const = 0;
  // To be raised when the same text gives something else.
  virtual int MakerVersion() const = 0;
  void Fields(FieldVisitor& f) { f("m_Made", m_Made); }

 protected:
  Ref<TextAsset> m_Made;
};

}  // namespace engine
