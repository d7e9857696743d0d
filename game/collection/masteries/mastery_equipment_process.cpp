#include "game/collection/masteries/mastery_equipment_process.h"
#include "engine/scene/scenes.h"

namespace Korvastel::KX::Masteries {

MasteryEquipmentProcessAnchor* MasteryEquipmentProcess::FindAnchor() {
    auto anchors = Scenes::FindAll<MasteryEquipmentProcessAnchor>();
    return anchors.empty() ? nullptr : anchors[0];
}
void MasteryEquipmentProcess::Start() {
    if (auto* anchor = FindAnchor()) anchor->StartProcess(*this);
}
void MasteryEquipmentProcess::Clear() {
    if (auto* anchor = FindAnchor()) anchor->ClearProcess();
}
void MasteryEquipmentProcess::EquipTo(MasterySlot& slot) {
    if (controller && controller->Equip(slot, *masteryComponent->masteryInfo)) Clear();
}

void MasteryEquipmentProcessAnchor::StartProcess(MasteryEquipmentProcess& process) {
    _equipmentProcess = Korvastel::Share(process);
    MarkAsChanged();
    equipmentStart();
}
void MasteryEquipmentProcessAnchor::ClearProcess() {
    _equipmentProcess = nullptr;
    MarkAsChanged();
    equipmentClear();
}

KORVASTEL_TYPE(MasteryEquipmentProcess, "Korvastel.KX") {}
KORVASTEL_TYPE(MasteryEquipmentProcessAnchor, "Korvastel.KX") {
    type.Property("equipmentProcess", &MasteryEquipmentProcessAnchor::equipmentProcess);
    type.Property("hasProcess", &MasteryEquipmentProcessAnchor::hasProcess);
    type.Method("ClearProcess", &MasteryEquipmentProcessAnchor::ClearProcess);
    type.Event("equipmentStart", &MasteryEquipmentProcessAnchor::equipmentStart);
    type.Event("equipmentClear", &MasteryEquipmentProcessAnchor::equipmentClear);
}

} // namespace Korvastel::KX::Masteries
