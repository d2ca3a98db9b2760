#pragma once
// Shaders by name, materials with named properties.
#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/Math.h"
#include "engine/render/Texture.h"
#include "engine/scene/Asset.h"

namespace engine {

// "_MainTex" as a number, the same for the whole run.
using PropertyId = int;
PropertyId PropertyOf(std::string_view name);
const std::string& PropertyName(PropertyId id);

struct PropertyValue {
  enum class Kind : uint8_t { kNone, kFloat, kVector, kMatrix, kTexture, kVectors } kind = Kind::kNone;
  Vector4 vector;                // floats and integers in x; colours as r, g, b, a
  Ref<Texture> texture;
  std::vector<Vector4> vectors;  // arrays; a matrix as its four columns
};

// Named values that a draw adds to its material's. Setting a property that the shader lacks is harmless.
class PropertyBlock {
 public:
  void SetFloat(PropertyId id, float value);
  void SetVector(PropertyId id, const Vector4& value);
  void SetColor(PropertyId id, const Color& value) { SetVector(id, {value.r, value.g, value.b, value.a}); }
  void SetMatrix(PropertyId id, const Matrix4& value);
  void SetTexture(PropertyId id, Ref<Texture> value);
  void SetVectors(PropertyId id, std::vector<Vector4> values);
  void SetFloat(std::string_view name, float value) { SetFloat(PropertyOf(name), value); }
  void SetVector(std::string_view name, const Vector4& value) { SetVector(PropertyOf(name), value); }
  void SetColor(std::string_view name, const Color& value) { SetColor(PropertyOf(name), value); }
  void SetTexture(std::string_view name, Ref<Texture> value) { SetTexture(PropertyOf(name), std::move(value)); }

  const PropertyValue* Find(PropertyId id) const;  // null when it was never set
  float GetFloat(PropertyId id) const;
  Vector4 GetVector(PropertyId id) const;
  Color GetColor(PropertyId id) const;
  Ref<Texture> GetTexture(PropertyId id) const;
  void Clear() { values_.clear(); }
  bool Empty() const { return values_.empty(); }

  struct Entry {
    PropertyId id;
    PropertyValue value;
  };
  const std::vector<Entry>& Entries() const { return values_; }

 private:
  PropertyValue& At(PropertyId id);
  std::vector<Entry> values_;
};

class Shader : public Asset {
 public:
  static Ref<Shader> Find(std::string_view name);  // "Mirel/Transparent Color"; none when there is none
  virtual int DefaultQueue() const = 0;            // 2000 solid, 2450 cut out, 3000 transparent
  virtual bool HasProperty(PropertyId id) const = 0;
  virtual int PassCount() const = 0;
};

class Material : public Asset {
 public:
  Material() = default;
  explicit Material(Ref<Shader> shader) : shader_(std::move(shader)) {}
  explicit Material(std::string_view shaderName) : shader_(Shader::Find(shaderName)) {}
  Ref<Material> Copy() const;                      // keeps the name
  void CopyPropertiesFrom(const Material& other);
  void Fields(FieldVisitor& f) override;

  const Ref<Shader>& GetShader() const { return shader_; }  // none: not drawn
  void SetShader(Ref<Shader> shader) { shader_ = std::move(shader); }
  int RenderQueue() const;                         // the shader's own unless it was set
  void SetRenderQueue(int queue) { queue_ = queue; }        // -1: the shader's own

  // Of the material, else the shader's default.
  PropertyBlock& Properties() { return properties_; }
  const PropertyBlock& Properties() const { return properties_; }
  bool HasProperty(std::string_view name) const;
  void SetFloat(std::string_view name, float value) { properties_.SetFloat(name, value); }
  void SetVector(std::string_view name, const Vector4& value) { properties_.SetVector(name, value); }
  void SetColor(std::string_view name, const Color& value) { properties_.SetColor(name, value); }
  void SetTexture(std::string_view name, Ref<Texture> value) { properties_.SetTexture(name, std::move(value)); }
  float GetFloat(std::string_view name) const;
  Vector4 GetVector(std::string_view name) const;
  Color GetColor(std::string_view name) const;
  Color MainColor() const { return GetColor("_Color"); }
  void SetMainColor(const Color& color) { SetColor("_Color", color); }
  Ref<Texture> MainTexture() const;
  void SetMainTexture(Ref<Texture> texture) { SetTexture("_MainTex", std::move(texture)); }
  void SetTextureScale(std::string_view name, Vector2 scale);    // "_MainTex_ST": scale and offset
  void SetTextureOffset(std::string_view name, Vector2 offset);

  void SetKeyword(const std::string& keyword, bool on);
  bool HasKeyword(const std::string& keyword) const;
  const std::vector<std::string>& Keywords() const { return keywords_; }

 private:
  Ref<Shader> shader_;
  PropertyBlock properties_;
  std::vector<std::string> keywords_;
  int queue_ = -1;
};

// Values that every shader sees when neither block nor material has them.
PropertyBlock& GlobalProperties();

}  // namespace engine
