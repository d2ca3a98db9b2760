#pragma once
// A record of the save file names its fields once, for writing and for reading:
//
//   template <class File> void Exchange(File& f) { f(id), f(isUnlocked), f(accessories); }
#include <type_traits>
#include <vector>

#include "engine/content/ByteReader.h"
#include "engine/content/ByteWriter.h"

namespace Greenvat {

class SavingFile {
 public:
  explicit SavingFile(engine::ByteWriter& writer) : writer_(writer) {}
  template <class T>
  void operator()(T& value) {
    if constexpr (std::is_arithmetic_v<T>)
      writer_.Raw(value);
    else
      value.Exchange(*this);
  }
  template <class T>
  void operator()(std::vector<T>& list) {
    writer_.Raw(static_cast<int32_t>(list.size()));
    for (T& entry : list) (*this)(entry);
  }

 private:
  engine::ByteWriter& writer_;
};

// What makes no sense means that all behind it would be misread: it throws.
class LoadingFile {
 public:
  explicit LoadingFile(engine::ByteReader& reader) : reader_(reader) {}
  void operator()(bool& flag) { flag = reader_.Byte() != 0; }
  template <class T>
  void operator()(T& value) {
    if constexpr (std::is_arithmetic_v<T>)
      value = reader_.Raw<T>();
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

 private:
  engine::ByteReader& reader_;
};

}  // namespace Greenvat
