#include "game/economy/store/store_purchase_history.h"
#include "framework/core/json/json_values_utils.h"
#include "framework/core/security/signature_utils.h"
#include "game/app/storage/stored_count.h"
#include "game/economy/store/store_balance.h"

namespace Korvastel::KX::Store {

using Json::JsonValuesUtils;
using Security::SignatureUtils;

void StorePurchaseHistory::AddPurchase(const std::string& productId, const std::string& transactionId) {
    auto at = std::find_if(_products.begin(), _products.end(), [&](auto& product) { return product.productId == productId; });
    if (at == _products.end()) at = _products.insert(at, {productId});
    ++at->purchaseAmount;
    at->lastPurchaseAt = DateTime::UtcNow();
    _transactions.push_back(SignatureUtils::Hash(transactionId));
    if (_transactions.size() > _mostTransactions) _transactions.erase(_transactions.begin());
}
bool StorePurchaseHistory::HasTransaction(const std::string& transactionId) const {
    return std::find(_transactions.begin(), _transactions.end(), SignatureUtils::Hash(transactionId)) != _transactions.end();
}
bool StorePurchaseHistory::IsFirst(const std::string& transactionId) const {
    return !_transactions.empty() && _transactions[0] == SignatureUtils::Hash(transactionId) && std::ssize(_transactions) == totalPurchaseAmount();
}

int32_t StorePurchaseHistory::totalPurchaseAmount() const {
    int32_t sum = 0;
    for (auto& product : _products) sum += product.purchaseAmount;
    return sum;
}
DateTime StorePurchaseHistory::lastPurchaseAt() const {
    DateTime last(0, DateTime::Kind::Utc);
    for (auto& product : _products)
        if (product.purchaseAmount > 0) last = std::max(last, product.lastPurchaseAt);
    return last;
}
float StorePurchaseHistory::CalculateRevenue() const {
    float revenue = 0;
    for (auto& product : _products)
        if (auto balance = StoreUtils::FindProductBalance(product.productId)) revenue += balance->usdPrice() * static_cast<float>(product.purchaseAmount);
    return revenue;
}

void StorePurchaseHistory::Clear() {
    _products.clear();
    _transactions.clear();
}
void StorePurchaseHistory::Reload(const HashPtr& data) {
    Clear();
    for (HashPtr child : JsonValuesUtils::GetChildren(data, "products"))
        if (child)
            _products.push_back({JsonValuesUtils::GetString(child, "id"), Storage::ReadCount(child, "purchaseAmount"),
                                 JsonValuesUtils::GetDateTime(child, "lastPurchaseAt").ToUtc()});
    for (std::string transaction : JsonValuesUtils::GetEnumerable<std::string>(data, "transactions")) _transactions.push_back(transaction);
}
void StorePurchaseHistory::Write(const HashPtr& data) {
    data->Remove("products");
    for (auto& product : _products) {
        auto child = JsonValuesUtils::AddChildToList(data, "products");
        child->Set("id", product.productId);
        child->Set("purchaseAmount", product.purchaseAmount);
        JsonValuesUtils::Set(child, "lastPurchaseAt", product.lastPurchaseAt);
    }
    if (_transactions.empty()) data->Remove("transactions");
    else data->Set("transactions", List(_transactions.begin(), _transactions.end()));
}

} // namespace Korvastel::KX::Store
