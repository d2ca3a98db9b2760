/*
 * Writes out copying, moving and destruction here, where the vectors of nested values have a
 * complete type.
 */
#include "tools/author/Value.h"

namespace author {

Value::Value() = default;
Value::Value(const Value& other) = default;
Value::Value(Value&& other) noexcept = default;
Value& Value::operator=(const Value& other) = default;
Value& Value::operator=(Value&& other) noexcept = default;
Value::~Value() = default;

}  // namespace author
