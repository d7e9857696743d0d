#include "game/analytics/services/live_ops.h"
#include "game/analytics/services/service_key.h"
#include "game/app/logging/debug_utils.h"

namespace Korvastel::KX::Analytics::LiveOps {

void LiveOpsController::HandleInitialize() {
    auto& services = PlatformServices::current();
    _service = WithKey(services.liveOps, appKey);
    if (_service) _service->Initialize(appKey, services.store ? services.store->name() : std::string(), *this);
}
void LiveOpsController::HandleInitialized() {
    isInitialized = true;
    DebugUtils::LogFormat(DebugLevel::Debug, "Live operations initialised");
    MarkAsChanged();
}
void LiveOpsController::HandleConnected(bool dataReceived) {
    connected = dataReceived;
    hasConnectResponse = true;
    DebugUtils::LogFormat(DebugLevel::Debug, "Live operations connected: {0}", dataReceived);
    MarkAsChanged();
}

void LiveOpsAnalyticsController::HandlePurchase(Store::PurchaseData& purchaseData) {
    auto* controller = AppComponentRegistry::Get<LiveOpsController>();
    if (!controller || !controller->service()) return;
    if (!purchaseData.purchase) return Log::Warning("No product in purhcase");
    DebugUtils::LogFormat(DebugLevel::Debug, "Report purchase to live operations");
    auto& product = *purchaseData.purchase;
    controller->service()->ReportPurchase(product.id, static_cast<float>(product.price), product.currencyCode, product.transactionId,
                                          product.receipt);
}

KORVASTEL_TYPE(LiveOpsController, "Korvastel.KX") { type.Field("appKey", &LiveOpsController::appKey); }
KORVASTEL_TYPE(LiveOpsAnalyticsController, "Korvastel.KX") {}

} // namespace Korvastel::KX::Analytics::LiveOps
