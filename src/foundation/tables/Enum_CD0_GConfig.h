#pragma once
#include "engine/core/Enum.h"

// Keys of the global parameters. Those that begin with S_ name values in the player's save.
#define CD0_GCONFIG_KEYS(X) \
    X(当前启用的最新世界ID, 110300)                       /* newest enabled world id */ \
    X(世界关卡配置, 110301)                               /* world level configuration */ \
    X(挑战关卡显示的最大世界ID, 110302)                   /* highest world id shown by challenge levels */ \
    X(挑战关卡每日限制次数, 110303)                       /* daily limit of challenge level attempts */ \
    X(当前开放的游艇活动餐厅_ID, 110310)                  /* open Yacht restaurant */ \
    X(当前开放的迷你餐车餐厅_世界ID1_餐厅ID2, 110311)     /* open Dining Car restaurant (world, restaurant) */ \
    X(当前开放的季节活动餐厅_世界ID1_餐厅ID2, 110315)     /* open Season restaurant (world, restaurant) */ \
    X(当前开放的无尽挑战活动餐厅_世界ID1_餐厅ID2, 110316) /* open Endless Challenge restaurant (world, restaurant) */ \
    X(远程存储Key, 118901)                                /* remote storage key */ \
    X(S_金币, 119001)                                     /* coins (per world, the world as sub-key) */ \
    X(S_星星, 119002)                                     /* stars */ \
    X(S_钻石, 119003)                                     /* diamonds */ \
    X(S_体力, 119004)                                     /* thew */ \
    X(S_钞票, 119005)                                     /* bills */ \
    X(S_当前主线餐厅, 119010)                             /* current main-line restaurant */ \
    X(S_当前主线关卡, 119011)                             /* current main-line level */ \
    X(S_餐厅推荐序号, 119012)                             /* restaurant recommendation index */ \
    X(S_餐厅升级解锁状态, 119013)                         /* restaurant upgrade unlock state */ \
    X(S_餐厅升级时间戳, 119014)                           /* restaurant upgrade time stamp */ \
    X(S_餐厅升级状态, 119015)                             /* restaurant upgrade state */ \
    X(S_餐厅升级完成缓存_无人机展示, 119016)              /* restaurant upgrade completed, drone display pending */ \
    X(S_当前语言, 119020)                                 /* current language */ \
    X(S_误点模式, 119021)                                 /* mis-tap mode */ \
    X(S_道具状态, 119100)                                 /* item state (item id as sub-key) */ \
    X(道具列表, 119101)                                   /* item catalogue */ \
    X(S_道具数量, 119102)                                 /* item count (item id as sub-key) */ \
    X(道具价格, 119103)                                   /* item price */ \
    X(道具解锁关卡, 119104)                               /* item unlock level */ \
    X(道具限时参数, 119105)                               /* timed item parameters */ \
    X(道具无限参数, 119106)                               /* unlimited item parameters */ \
    X(道具无限时间戳, 119107)                             /* unlimited item time stamp */ \
    X(超级炊具持续时间, 119111)                           /* super cookware duration */ \
    X(双倍收入持续时间, 119112)                           /* double income duration */ \
    X(立即烹饪持续时间, 119113)                           /* instant cook duration */ \
    X(自动上菜持续时间, 119114)                           /* auto serve duration */ \
    X(无限体力状态, 119120)                               /* unlimited thew state */ \
    X(无限体力状态到期时间戳, 119121)                     /* unlimited thew expiry time stamp */ \
    X(无限体力刷新时间, 119123)                           /* unlimited thew refresh time */
NAMED_ENUM(Enum_CD0_GConfig_k, CD0_GCONFIG_KEYS)

// Items. Prices, rewards and stocks everywhere use these numbers.
#define CD0_GCONFIG_ITEMS(X) \
    X(超级炊具, 109101)           /* super cookware booster */ \
    X(双倍收入, 109102)           /* double income booster */ \
    X(立即烹饪, 109103)           /* instant cook booster */ \
    X(自动上菜, 109104)           /* auto serve booster */ \
    X(超级炊具无限, 109111)       /* super cookware, unlimited */ \
    X(双倍收入无限, 109112)       /* double income, unlimited */ \
    X(立即烹饪无限, 109113)       /* instant cook, unlimited */ \
    X(自动上菜无限, 109114)       /* auto serve, unlimited */ \
    X(小蛋糕, 109121)             /* small cake (in-level item) */ \
    X(魔法棒, 109122)             /* magic wand (in-level item) */ \
    X(糖果, 109123)               /* candy (in-level item) */ \
    X(重试机会, 109131)           /* retry chance */ \
    X(获得3个新顾客, 109132)      /* three more customers */ \
    X(获得额外30秒, 109133)       /* 30 more seconds */ \
    X(获得1个新顾客, 109134)      /* one more customer */ \
    X(获得额外15秒, 109135)       /* 15 more seconds */ \
    X(获得无限体力一分钟, 109140) /* one minute of unlimited thew */ \
    X(免看广告, 109141)           /* skip an advertisement */ \
    X(积分翻倍_秒, 109150)        /* double points, in seconds */ \
    X(夺宝铜券, 109160)           /* treasure-hunt bronze ticket */ \
    X(夺宝银券, 109161)           /* treasure-hunt silver ticket */ \
    X(夺宝金券, 109162)           /* treasure-hunt gold ticket */ \
    X(挑战关卡经验值, 109200)     /* challenge level experience */ \
    X(超级炊具限时, 109201)       /* super cookware, timed */ \
    X(立即烹饪限时, 109203)       /* instant cook, timed */ \
    X(自动上菜限时, 109204)       /* auto serve, timed */
NAMED_ENUM(Enum_CD0_GConfig_data, CD0_GCONFIG_ITEMS)

// Events of the whole game.
#define CD0_GCONFIG_EVENTS(X) \
    X(保存数据, 120001)              /* save data */ \
    X(触发不能丢失顾客, 120101)      /* level trigger: no customer may be lost */ \
    X(触发不能烤糊, 120102)          /* level trigger: nothing may burn */ \
    X(触发不能丢垃圾, 120103)        /* level trigger: nothing may be thrown away */ \
    X(开始战斗关卡, 121001)          /* level started */ \
    X(战斗关卡获胜, 121002)          /* level won */ \
    X(战斗关卡返回主界面, 121003)    /* level left for the main screen */ \
    X(战斗关卡失败, 121004)          /* level lost */ \
    X(显示战斗关卡目标, 122001)      /* show the level target */ \
    X(战斗关卡目标动画播放, 122002)  /* level target animation played */ \
    X(展示关卡信息弹窗, 126001)      /* show the level information popup */ \
    X(添加金币, 129001)              /* coins changed */ \
    X(添加钻石, 129002)              /* diamonds changed */ \
    X(添加星星, 129003)              /* stars changed */ \
    X(添加体力, 129004)              /* thew changed */ \
    X(增加无限体力时间, 129005)      /* unlimited thew time changed */ \
    X(添加钞票, 129006)              /* bills changed */ \
    X(新手引导当前引导ID, 200001)    /* current guide step id */ \
    X(新手引导数据, 200002)          /* guide data */ \
    X(更新地图悬窗数据, 210001)      /* map entry-icon data changed */ \
    X(加载主场景Loading移除, 210002) /* main-scene loading screen removed */
NAMED_ENUM(Enum_CD0_GConfig_event, CD0_GCONFIG_EVENTS)
