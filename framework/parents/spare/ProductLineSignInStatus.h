#pragma once
// Asks whether these parents have ever signed in to another of the makers' apps:
//   auto status = StartOperation<ProductLineSignInStatusOperation>("mirelpip-tumbleton", config);
//   co_await status;
#include "framework/parents/dev/mocks/MockAccountOperations.h"

namespace MirelStore {

enum class ProductLineSignInStatus { Unknown, HasSignedIn, HasNeverSignedIn };

class IProductLineSignInStatusOperation : public AccountAuthOperation {
 public:
  using AccountAuthOperation::AccountAuthOperation;
  MirelStore::ProductLineSignInStatus ProductLineSignInStatus() const { return m_Status; }

 protected:
  MirelStore::ProductLineSignInStatus m_Status{};
};

class ProductLineSignInStatusOperation : public IProductLineSignInStatusOperation {
 public:
  ProductLineSignInStatusOperation(std::string productLine, Config config)
      : IProductLineSignInStatusOperation(std::move(config)), m_ProductLine(std::move(productLine)) {}
  const std::string& ProductLine() const { return m_ProductLine; }

 protected:
  Call Describe() const override;
  void ReadReply(const std::string& text) override;  // what can't be read says nothing

 private:
  std::string m_ProductLine;
};

class MockProductLineSignInStatusOperation
    : public MockAccountOperation<MockProductLineSignInStatusOperation, IProductLineSignInStatusOperation> {
 public:
  static std::span<const Preset<MockProductLineSignInStatusOperation>> Presets();

 private:
  template <MirelStore::ProductLineSignInStatus kStatus>
  static Result Ending();
};

}  // namespace MirelStore
