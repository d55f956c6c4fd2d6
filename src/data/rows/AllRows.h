#pragma once

// Every row of the fixed tables, for the few sources that need them all.
#include "data/mapgen/MapGenerateConfig.h"
#include "data/mapgen/MapResource.h"
#include "data/rows/BuffRows.h"
#include "data/rows/CharacterRows.h"
#include "data/rows/DungeonObjectRows.h"
#include "data/rows/EnemyRows.h"
#include "data/rows/EventRows.h"
#include "data/rows/GeneralRows.h"
#include "data/rows/Gimmick.h"
#include "data/rows/OrnamentRows.h"
#include "data/rows/PictureBookRows.h"
#include "data/rows/ProgressionRows.h"
#include "data/rows/SkillBehaviorRows.h"
#include "data/rows/SkillRows.h"
#include "data/rows/WorldMapRows.h"
