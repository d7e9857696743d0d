#pragma once
#include "cmake/precompiled.h"

#include "framework/content/factory/json_table.h"
#include "framework/core/scene/instance_pool.h"
#include "framework/ui/binding_forms/binding/item_model.h"
#include "framework/ui/binding_forms/forms/gui_form.h"
#include "game/actors/actors/character_manager.h"
#include "game/app/transactions/app_transaction.h"
