#include "game/app/gui/app_loading_screen.h"
#include "engine/app/process_state.h"
#include "framework/content/database/db_list.h"
#include "game/app/gui/gui_map.h"

namespace Korvastel::KX::GUI {

static AppLoadingScreen::GUIFormSwitcher loadingForm, storageForm;
static const ProcessReset resetAppLoadingScreen([] { loadingForm = storageForm = {}; });

AppLoadingScreen::GUIFormSwitcher& AppLoadingScreen::loadingFormSwitcher() { return loadingForm; }
AppLoadingScreen::GUIFormSwitcher& AppLoadingScreen::storageFormSwitcher() { return storageForm; }

void AppLoadingScreen::Initialize() {
    auto& map = DB::DBList::GetItem<GUIMap>();
    storageForm = GUIFormSwitcher(map.saveProcessFormInfo);
    loadingForm = GUIFormSwitcher(map.loadingFormInfo);
}

} // namespace Korvastel::KX::GUI
