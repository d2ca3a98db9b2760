/*
 * Turns records into bytes and back purely by position: no field carries a tag, so they must be
 * read in the order they were written. Both classes offer the same calls, which lets one Exchange
 * template serve both directions. Plain values go to their own overload, and a nested record is
 * handed on to its own Exchange.
 */
#pragma once
// A record of the save file names its fields once, for writing and for reading:
//
//   template <class File> void Exchange(File& f) { f(sequence), f(isFinished), f.Name(kind), f.List(mixes, 42); }
#include <algorithm>
#include <string>
#include <vector>

#include "engine/content/ByteReader.h"
#include "engine/content/ByteWriter.h"
#include "engine/core/EnumNames.h"
#include "engine/core/Text.h"

namespace Creakhall {

class SavingFile {
 public:
  explicit SavingFile(engine::ByteWriter& writer) : writer_(writer) {}
  void operator()(int32_t& value) { writer_.Raw(value); }
  void operator()(bool& flag) { writer_.Byte(flag ? 1 : 0); }
  void operator()(std::string& text) { writer_.Text(text); }
  template <class T>
  void operator()(T& value) {
    // The plain overloads win over this template, so enums and records end up here. An enum is
    // written as an int32, whatever its own size.
    if constexpr (std::is_enum_v<T>)
      writer_.Raw(static_cast<int32_t>(value));
    else
      value.Exchange(*this);
  }
  template <class E>
  void Name(E& value) {
    writer_.Text(engine::NameOf(value));
  }
  // The limit is not applied here. LoadingFile refuses a longer list, so the caller has to keep
  // within it.
  template <class T>
  void List(std::vector<T>& list, size_t /*most*/) {
    writer_.Raw(static_cast<int32_t>(list.size()));
    for (T& one : list) (*this)(one);
  }

 private:
  engine::ByteWriter& writer_;
};

// What makes no sense means that all behind it would be misread: it throws.
class LoadingFile {
 public:
  explicit LoadingFile(engine::ByteReader& reader) : reader_(reader) {}
  void operator()(int32_t& value) { value = reader_.Raw<int32_t>(); }
  void operator()(bool& flag) { flag = reader_.Byte() != 0; }
  void operator()(std::string& text) { text = reader_.Text(); }
  template <class T>
  void operator()(T& value) {
    if constexpr (std::is_enum_v<T>)
      value = static_cast<T>(reader_.Raw<int32_t>());
    else
      value.Exchange(*this);
  }
  template <class E>
  void Name(E& value) {
    // Both sides are compared in lower case, so the case of a stored name doesn't matter.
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
    // Checked before the list is sized: with a limit of 42, a count of 43 is refused. A negative
    // count gives an empty list.
    if (count > static_cast<int32_t>(most)) engine::ByteReader::Damaged();
    list.assign(static_cast<size_t>(std::max(count, 0)), T());
    for (T& one : list) (*this)(one);
  }

 private:
  engine::ByteReader& reader_;
};

}  // namespace Creakhall
