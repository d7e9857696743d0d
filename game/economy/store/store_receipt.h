#pragma once
#include "engine/device/platform_store.h"
#include "engine/value/hash.h"
#include "framework/content/database/db_item.h"

namespace Korvastel::KX::Store {

// The public keys of the stores in which the game is sold. A store without one sells nothing: nobody could tell who has paid.
class StoreSettings : public DB::DBItem {
public:
    struct PublicKey {
        std::string store;
        std::string key; // as the store shows it: Base64
    };
    std::vector<PublicKey> publicKeys;
    static std::string FindPublicKey(const std::string& store); // empty when there is none
};

namespace StoreReceipt {
// What a store has signed, and how. Both are empty in what is no receipt.
struct SignedData {
    std::string json, signature;
};
SignedData GetSignedData(const HashPtr& receipt);
// The receipt's object, when the owner of the key has signed it for just this purchase; else none.
HashPtr Read(const StoreProduct& purchased, const std::string& publicKey);
} // namespace StoreReceipt

} // namespace Korvastel::KX::Store
