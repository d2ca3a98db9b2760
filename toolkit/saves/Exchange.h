#pragma once
// A record of a saved file names its fields once, for writing and for reading:
//
//   template <class File> void Exchange(File& f) { f(id), f(isUnlocked), f(accessories); }
//
//   void Write(engine::ByteWriter& w) { SavingFile(w, kVersion)(*this); }
//   void Read(engine::ByteReader& r) { LoadingFile(r, r.Raw<int32_t>())(*this); }
//
// Old files lack what came later: `if (f.version > 4) f(isOnPlatform);`.
#include <algorithm>
#include <string>
#include <type_traits>
#include <vector>

#include "engine/content/ByteReader.h"
#include "engine/content/ByteWriter.h"
#include "engine/core/EnumNames.h"
#include "engine/core/Math.h"
#include "engine/core/Text.h"

namespace Toolkit {

class SavingFile {
 public:
  explicit SavingFile(engine::ByteWriter& writer, int32_t latest = 0) : version(latest), writer_(writer) {}
  const int32_t version;
  void operator()(std::string& text) { writer_.Text(text); }
  void operator()(engine::Vector2& point) { (*this)(point.x), (*this)(point.y); }
  template <class T>
  void operator()(T& value) {
    if constexpr (std::is_arithmetic_v<T>)
      writer_.Raw(value);
    else if constexpr (std::is_enum_v<T>)
      writer_.Raw(static_cast<int32_t>(value));
    else
      value.Exchange(*this);
  }
  template <class T>
  void operator()(std::vector<T>& list) {
    writer_.Raw(static_cast<int32_t>(list.size()));
    for (T& entry : list) (*this)(entry);
  }
  // An enumeration by its name.
  template <class E>
  void Name(E& value) {
    writer_.Text(engine::NameOf(value));
  }
  // One that is never longer.
  template <class T>
  void List(std::vector<T>& list, size_t /*most*/) {
    (*this)(list);
  }

 private:
  engine::ByteWriter& writer_;
};

// What makes no sense means that all behind it would be misread: it throws.
class LoadingFile {
 public:
  explicit LoadingFile(engine::ByteReader& reader, int32_t version = 0) : version(version), reader_(reader) {}
  const int32_t version;
  void operator()(std::string& text) { text = reader_.Text(); }
  void operator()(bool& flag) { flag = reader_.Byte() != 0; }
  void operator()(engine::Vector2& point) { (*this)(point.x), (*this)(point.y); }
  template <class T>
  void operator()(T& value) {
    if constexpr (std::is_arithmetic_v<T>)
      value = reader_.Raw<T>();
    else if constexpr (std::is_enum_v<T>)
      value = static_cast<T>(reader_.Raw<int32_t>());
    else
      value.Exchange(*this);
  }
  template <class T>
  void operator()(std::vector<T>& list) {
    const auto count = reader_.Raw<int32_t>();
    if (count < 0) engine::ByteReader::Damaged();
    list.clear();
    for (int32_t i = 0; i < count; ++i) (*this)(list.emplace_back());  // no more than there are bytes for
  }
  template <class E>
  void Name(E& value) {
    const std::string name = engine::ToLower(std::string(reader_.Text()));
    const auto& names = engine::NamesOf<E>();
    const auto known =
        std::ranges::find_if(names, [&](const auto& one) { return engine::ToLower(one.name) == name; });
    if (known == std::end(names)) engine::ByteReader::Damaged();
    value = static_cast<E>(known->value);
  }
  template <class T>
  void List(std::vector<T>& list, size_t most) {
    const auto count = reader_.Raw<int32_t>();
    if (count > static_cast<int32_t>(most)) engine::ByteReader::Damaged();
    list.assign(static_cast<size_t>(std::max(count, 0)), T());
    for (T& one : list) (*this)(one);
  }

 private:
  engine::ByteReader& reader_;
};

// For what lies in the file as another type.
template <class Stored, class File, class T>
void ExchangeAs(File& f, T& value) {
  Stored stored = static_cast<Stored>(value);
  f(stored);
  value = static_cast<T>(stored);
}

}  // namespace Toolkit
