#pragma once
// Turns what an author wrote for an object into the values of its stored fields. It fills a live object on
// the way, since some classes have other fields once the first ones are known.
#include <yaml-cpp/yaml.h>

#include <map>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "engine/core/Fields.h"
#include "tools/author/Catalog.h"
#include "tools/author/Value.h"

namespace author {

class TreeNames;

class FieldCompiler {
 public:
  FieldCompiler(const Catalog& catalog, const Source& source) : catalog_(catalog), source_(source) {}
  // Where references to objects are looked up; none for configuration assets.
  void SetNames(const TreeNames* names) { names_ = names; }

  // Adds the authored fields to those of `known`. `thing` is the component's number.
  Value Compile(engine::Object& object, const YAML::Node& authored, const Value& known, int thing = 0);
  template <class Record>
  Value Compile(const YAML::Node& authored, Record& record) {
    return Compile(authored, &record, engine::detail::FieldTypeOf<Record>());
  }
  // A configuration asset that is written in place, or a whole file.
  std::shared_ptr<OwnAsset> CompileAsset(const engine::Type& type, const YAML::Node& authored,
                                         const Value& known);

 private:
  friend class RecordCompiler;
  void Problem(const YAML::Node& at, const std::string& text) const;
  Value Compile(const YAML::Node& authored, void* record, const engine::FieldType& type);
  Value CompileValue(const YAML::Node& node, void* field, const engine::FieldType& type, const Value* known);
  Value CompileInteger(const YAML::Node& node, const engine::FieldType& type);
  int LayerOf(const YAML::Node& node);
  Value CompileEnum(const YAML::Node& node, const engine::FieldType& type);
  Value CompileFloats(const YAML::Node& node, std::initializer_list<size_t> counts, ValueCode code);
  Value CompileRotation(const YAML::Node& node);
  Value CompileColor(const YAML::Node& node, bool bytes);
  Value CompileList(const YAML::Node& node, void* field, const engine::FieldType& type);
  Value CompileRecord(const YAML::Node& node, void* field, const engine::FieldType& type, const Value* known);
  YAML::Node CallFromText(const std::string& text);
  void CheckCall(const YAML::Node& node, Value& call);
  Value CompileReference(const YAML::Node& node, void* field, const engine::FieldType& type);
  Value CompileOwnAsset(const YAML::Node& node, void* field, const engine::FieldType& type);
  Value ReferToFile(const Source& target, const std::string& wanted, void* field,
                    const engine::FieldType& type);
  std::optional<Value> ReferByGuid(const Source& target, const engine::FieldType& type);
  Value ReferToThing(const std::string& path, const std::string& wanted, void* field,
                     const engine::FieldType& type);
  const engine::Type* ClassNamed(const std::string& name);
  Value GuidOfFile(const std::string& path);

  const Catalog& catalog_;
  const Source& source_;
  const TreeNames* names_ = nullptr;
  int thing_ = 0;
  std::map<int, std::shared_ptr<OwnAsset>> owns_;  // by their place in the text
  bool guids_ = false;                             // the field that is read holds guids
  mutable int line_ = 0;                           // of the last problem, for texts that were made up
};

}  // namespace author
