#pragma once
// Names that authors of potions choose from, in place of patterns and numbers.
#include <string>
#include <vector>

#include "engine/core/Fields.h"
#include "engine/scene/Asset.h"

namespace Creakhall {

struct LabMixResult;

class MixingValues : public engine::Asset {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void PutInto(LabMixResult& result) const;  // the values for the names in it

 private:
  struct TransformInfo {
    std::string name, regExp;  // for the names of the monster's parts
    void Fields(engine::FieldVisitor& f) { f("name", name), f("regExp", regExp); }
  };
  struct ScaleInfo {
    std::string name;
    float scale = 1;
    void Fields(engine::FieldVisitor& f) { f("name", name), f("scale", scale); }
  };
  struct FurMeshInfo {
    std::string name;
    int meshIndex = 0;
    void Fields(engine::FieldVisitor& f) { f("name", name), f("meshIndex", meshIndex); }
  };
  std::vector<TransformInfo> transformInfos;
  std::vector<ScaleInfo> scaleInfo, furScaleInfos;
  std::vector<FurMeshInfo> furMeshInfos;
};

}  // namespace Creakhall
