#include "game/progression/rating/rate_us_api.h"
#include "engine/app/background.h"
#include "engine/app/preferences.h"
#include "engine/device/device.h"
#include "engine/scene/guard.h"
#include "framework/core/json/json_values_utils.h"
#include "framework/ui/binding_forms/forms/gui_form_manager.h"
#include "game/app/logging/debug_utils.h"

namespace Korvastel::KX::RateUs {

using Json::Hash;
using Json::JsonValuesUtils;

template<class... Args> static Callback<Args...> Once(const Callback<Args...>& callback) {
    return [rest = std::make_shared<Callback<Args...>>(callback)](Args... args) { std::exchange(*rest, {})(args...); };
}

void Proxy::RateUsOnceInSession::AskForReview(const Callback<>& callback) {
    if (!CanAsk()) {
        DebugUtils::LogFormat(DebugLevel::Debug, "Rate us was already done in session");
        return callback();
    }
    _doneInSession = true;
    original->AskForReview(callback);
}

void GooglePlay::RateUsApi::AskForReview(const Callback<>& callback) {
    auto over = Once(callback);
    Background::After(_patience, over);
    if (!Guard(this, "AskForReview", [&] { _review->Ask(over); })) over();
}

void Game::RateUsApi::AskForReview(const Callback<>& callback) {
    if (_wasAccepted) {
        DebugUtils::LogFormat(DebugLevel::Debug, "Rate us was accepted");
        return callback();
    }
    DebugUtils::LogFormat(DebugLevel::Debug, "Show rate us GUI");
    AskForReviewForce([self = Korvastel::Share(*this), callback](bool accepted) {
        self->HandleReviewResult(accepted);
        callback();
    });
}
void Game::RateUsApi::AskForReviewForce(const Callback<bool>& callback) {
    auto answer = Once(callback);
    if (!formInfo) return answer(false);
    Forms::GUIFormManagerUtils::SimpleOpenParams params;
    params.formInfo = formInfo;
    params.argArray = Forms::GUIFormArgArray::Create();
    params.argArray->AddCallback("accept", Callback<>([answer] { answer(true); }));
    params.argArray->AddCallback("discard", Callback<>([answer] { answer(false); }));
    params.callback = [answer](Forms::GUIForm* form) {
        if (!form) answer(false);
    };
    Forms::GUIFormManagerUtils::SimpleOpen(params);
}
void Game::RateUsApi::HandleReviewResult(bool accepted) {
    if (std::exchange(_wasAccepted, accepted) != accepted) Save();
    if (!accepted) return;
    DebugUtils::LogFormat(DebugLevel::Debug, "Open review url {0}", url);
    Device::OpenAddress(url);
}

void Game::RateUsApi::Reload() {
    auto data = Hash::FromString(Preferences::GetText(prefsKey));
    Reload(data ? data : std::make_shared<Hash>());
}
void Game::RateUsApi::Save() {
    auto data = std::make_shared<Hash>();
    Write(data);
    Preferences::SetText(prefsKey, data->ToString());
}
void Game::RateUsApi::Reload(const HashPtr& data) { _wasAccepted = JsonValuesUtils::GetBool(data, "accepted"); }
void Game::RateUsApi::Write(const HashPtr& data) { data->Set("accepted", _wasAccepted); }

} // namespace Korvastel::KX::RateUs
