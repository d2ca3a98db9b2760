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

void CopyAll(const std::vector<FieldPlace>& from, const std::vector<FieldPlace>& to, ReferenceMap* map) {
  for (size_t i = 0; i < from.size() && i < to.size(); ++i)
    CopyField(from[i].field, to[i].field, *from[i].type, map);
}

template <class T>
void CopyAs(void* from, void* to) {
  *static_cast<T*>(to) = *static_cast<T*>(from);
}

void CopyReference(void* from, void* to, const FieldType& type, ReferenceMap* map) {
  Object* target = ReferenceTarget(from);
  type.assign(to, map ? map->Map(target) : target);
}

void CopyField(void* from, void* to, const FieldType& type, ReferenceMap* map) {
  switch (type.kind) {
    case FieldKind::kBool:
    case FieldKind::kInt8:
    case FieldKind::kUInt8:
      return CopyAs<uint8_t>(from, to);
    case FieldKind::kInt16:
    case FieldKind::kUInt16:
      return CopyAs<uint16_t>(from, to);
    case FieldKind::kInt32:
    case FieldKind::kUInt32:
    case FieldKind::kColor32:
      std::memcpy(to, from, 4);
      return;
    case FieldKind::kFloat:
      return CopyAs<float>(from, to);
    case FieldKind::kInt64:
    case FieldKind::kUInt64:
      return CopyAs<uint64_t>(from, to);
    case FieldKind::kDouble:
      return CopyAs<double>(from, to);
    case FieldKind::kString:
      return CopyAs<std::string>(from, to);
    case FieldKind::kEnum:
      std::memcpy(to, from, type.size);
      return;
    case FieldKind::kVector2:
      return CopyAs<Vector2>(from, to);
    case FieldKind::kVector3:
      return CopyAs<Vector3>(from, to);
    case FieldKind::kVector4:
      return CopyAs<Vector4>(from, to);
    case FieldKind::kQuaternion:
      return CopyAs<Quaternion>(from, to);
    case FieldKind::kColor:
      return CopyAs<Color>(from, to);
    case FieldKind::kRect:
      return CopyAs<Rect>(from, to);
    case FieldKind::kMatrix:
      return CopyAs<Matrix4>(from, to);
    case FieldKind::kReference:
      return CopyReference(from, to, type, map);
    case FieldKind::kList: {
      size_t count = type.count(from);
      type.resize(to, count);
      for (size_t i = 0; i < count; ++i) CopyField(type.at(from, i), type.at(to, i), *type.element, map);
      return;
    }
    case FieldKind::kRecord: {
      std::vector<FieldPlace> a, b;
      FieldCollector collectFrom(a), collectTo(b);
      type.fields(from, collectFrom);
      type.fields(to, collectTo);
      CopyAll(a, b, map);
      return;
    }
  }
}

}  // namespace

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
