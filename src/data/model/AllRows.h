#pragma once

// Every row of the fixed tables, for the few sources that need them all.
#include "data/model/BuffRows.h"
#include "data/model/CharacterRows.h"
#include "data/model/DungeonObjectRows.h"
#include "data/model/EnemyRows.h"
#include "data/model/EventRows.h"
#include "data/model/GeneralRows.h"
#include "data/model/Gimmick.h"
#include "data/model/MapGenerateConfig.h"
#include "data/model/MapResource.h"
#include "data/model/OrnamentRows.h"
#include "data/model/PictureBookRows.h"
#include "data/model/ProgressionRows.h"
#include "data/model/SkillBehaviorRows.h"
#include "data/model/SkillRows.h"
#include "data/model/WorldMapRows.h"
