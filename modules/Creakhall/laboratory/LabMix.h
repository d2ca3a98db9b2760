#pragma once
// What was put into the flask, at most five of them, the oldest first.
#include <cstdint>
#include <string>
#include <vector>

namespace Creakhall {

enum LabFluidComponentType : int { Pink = 1, Yellow = 2, Cyan = 4, Salt = 8, Flower = 16, Eye = 32 };
inline constexpr LabFluidComponentType kComponents[] = {Pink, Yellow, Cyan, Salt, Flower, Eye};

class LabMix {
 public:
  static constexpr size_t kMostComponents = 5;
  void Add(LabFluidComponentType component);
  void Clear() { *this = LabMix(); }
  const std::vector<LabFluidComponentType>& Components() const { return mix_; }
  bool IsEmpty() const { return mix_.empty(); }
  int BitMask() const { return bitMask_; }
  int Id() const { return id_; }  // of this order of components; 0 when empty
  float AmountOf(LabFluidComponentType component) const;
  std::string ToString() const;  // "Pink, Yellow"
  static LabMix FromString(const std::string& text);

 private:
  std::vector<LabFluidComponentType> mix_;
  int bitMask_ = 0, id_ = 0;
};

}  // namespace Creakhall
