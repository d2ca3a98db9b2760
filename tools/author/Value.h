#pragma once
// What an author wrote, as the values of stored fields.
#include <array>
#include <cstdint>
#include <memory>
#include <string>
#include <utility>
#include <vector>

#include "engine/content/ValueCode.h"
#include "engine/core/Hash128.h"
#include "engine/core/Type.h"

namespace author {

using engine::ValueCode;
struct OwnAsset;

struct Value {
  // As it holds others of its kind, these are written where it is complete.
  Value();
  Value(const Value& other);
  Value(Value&& other) noexcept;
  Value& operator=(const Value& other);
  Value& operator=(Value&& other) noexcept;
  ~Value();

  ValueCode code = ValueCode::kNone;
  int64_t integer = 0;  // the thing's number, too
  double real = 0;
  std::string text;  // the component class of a reference to a template
  std::array<float, 16> floats{};
  std::vector<Value> items;
  std::vector<std::pair<std::string, Value>> fields;
  std::shared_ptr<OwnAsset> own;
  engine::Hash128 guid;

  const Value* Field(const std::string& name) const {
    for (const auto& [known, value] : fields)
      if (known == name) return &value;
    return nullptr;
  }
};

// A configuration asset that was written in place. References to one of them share it.
struct OwnAsset {
  const engine::Type* type = nullptr;
  Value fields;
};

}  // namespace author
