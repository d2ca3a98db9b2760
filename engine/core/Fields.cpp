/*
 * Works on objects through their own Fields methods, without knowing their classes. One visitor
 * looks for an operation by name, another gathers the places of the fields, which are then copied
 * pair by pair. Lists and records lead back into the same copying, down to plain bytes, texts and
 * references.
 */
#include "engine/core/Fields.h"

namespace engine {

namespace {

class OperationFinder : public FieldVisitor {
 public:
  explicit OperationFinder(std::string_view wanted) : wanted_(wanted) {}
  void Visit(const char*, void*, const FieldType&) override {}
  void VisitOperation(const char* name, void* target, Object* host, const Method& method,
                      Invoker invoker) override {
    // A derived class names its own after its base's: the last one holds.
    if (wanted_ == name) {
      name_ = name;
      target_ = target;
      host_ = host;
      method_ = method;
      invoker_ = invoker;
    }
  }
  // Only a match sets the invoker, so Invoke must wait until this is true.
  bool Found() const { return invoker_ != nullptr; }
  void Invoke(const Argument& argument) { invoker_(target_, host_, name_, method_, argument); }

 private:
  std::string_view wanted_;
  const char* name_ = nullptr;
  void* target_ = nullptr;
  Object* host_ = nullptr;
  Method method_;
  Invoker invoker_ = nullptr;
};

struct FieldPlace {
  void* field;
  const FieldType* type;
};

class FieldCollector : public FieldVisitor {
 public:
  explicit FieldCollector(std::vector<FieldPlace>& out) : out_(out) {}
  void Visit(const char*, void* field, const FieldType& type) override { out_.push_back({field, &type}); }

 private:
  std::vector<FieldPlace>& out_;
};

void CopyField(void* from, void* to, const FieldType& type, ReferenceMap* map);

// Fields are paired by position, not by name, so both sides must visit the same fields in the same
// order. Surplus fields on either side are left alone.
void CopyAll(const std::vector<FieldPlace>& from, const std::vector<FieldPlace>& to, ReferenceMap* map) {
  for (size_t i = 0; i < from.size() && i < to.size(); ++i)
    CopyField(from[i].field, to[i].field, *from[i].type, map);
}

// Without a map both objects refer to the same target. With one, Map is asked for null references
// too. An object of the wrong class is refused by assign, and the field keeps what it had.
void CopyReference(void* from, void* to, const FieldType& type, ReferenceMap* map) {
  Object* target = ReferenceTarget(from);
  type.assign(to, map ? map->Map(target) : target);
}

void CopyField(void* from, void* to, const FieldType& type, ReferenceMap* map) {
  if (type.size > 0) {
    std::memcpy(to, from, type.size);
    return;
  }
  switch (type.kind) {
    case FieldKind::kString:
      *static_cast<std::string*>(to) = *static_cast<std::string*>(from);
      return;
    case FieldKind::kReference:
      return CopyReference(from, to, type, map);
    case FieldKind::kList: {
      size_t count = type.count(from);
      // Sized before any element is addressed, since resizing may move them. Surplus elements of
      // the target go.
      type.resize(to, count);
      for (size_t i = 0; i < count; ++i) CopyField(type.at(from, i), type.at(to, i), *type.element, map);
      return;
    }
    case FieldKind::kRecord: {
      // Lists of its own for each record: CopyAll may come back here for a record inside this one
      // while the outer lists are still being walked.
      std::vector<FieldPlace> a, b;
      FieldCollector collectFrom(a), collectTo(b);
      type.fields(from, collectFrom);
      type.fields(to, collectTo);
      CopyAll(a, b, map);
      return;
    }
    default:
      return;
  }
}

}  // namespace

// Little-endian: the low bytes come first. What has a sign keeps it.
int64_t WholeIn(const void* field, const FieldType& type) {
  int64_t value = 0;
  std::memcpy(&value, field, type.size);
  // An int8 of -2 is read as 254. Shifting left by 56 puts its sign bit on top, and the signed
  // shift back fills with it, giving -2.
  const int missing = 64 - 8 * type.size;
  const bool isSigned =
      type.kind == FieldKind::kInt8 || type.kind == FieldKind::kInt16 || type.kind == FieldKind::kInt32;
  return isSigned ? static_cast<int64_t>(static_cast<uint64_t>(value) << missing) >> missing : value;
}

void PutWhole(void* field, const FieldType& type, int64_t value) {
  // Only the low bytes are stored, so without this 256 would turn into false. Other kinds are cut
  // off: 300 in a uint8 becomes 44.
  if (type.kind == FieldKind::kBool) value = value != 0;
  std::memcpy(field, &value, type.size);
}

bool Call(Object& target, std::string_view operation, const Argument& argument) {
  OperationFinder finder(operation);
  target.Fields(finder);
  if (!finder.Found()) return false;
  finder.Invoke(argument);
  return true;
}

bool HasOperation(Object& target, std::string_view operation) {
  OperationFinder finder(operation);
  target.Fields(finder);
  return finder.Found();
}

void CopyFields(Object& from, Object& to, ReferenceMap* map) {
  // Kept between calls, so that copying a template allocates little. Copying a field never copies an object.
  static std::vector<FieldPlace> a, b;
  a.clear();
  b.clear();
  FieldCollector collectFrom(a), collectTo(b);
  from.Fields(collectFrom);
  to.Fields(collectTo);
  CopyAll(a, b, map);
}

}  // namespace engine
