#pragma once

// Every accessor of the fixed tables, for the few sources that need them all.
#include "data/master/CharacterAccessors.h"
#include "data/master/ConstAccessors.h"
#include "data/master/EnemyAccessors.h"
#include "data/master/EventAccessors.h"
#include "data/master/PictureBookAccessors.h"
#include "data/master/ProgressionAccessors.h"
#include "data/master/SkillAccessors.h"
#include "data/master/WorldMapAccessors.h"
