/*
 * Turns a customer's act into animation names from the CF0_6 row that Init looks up. Play starts a
 * single move followed by a loop, or the loop alone; Update breaks up long idling with Pass. Until
 * Init has found a row and a puppet, both do nothing.
 */
#include "level/customers/Ym_FightCustomerAnimator.h"

#include "engine/core/Random.h"
#include "engine/frame/Time.h"
#include "engine/motion/Puppet.h"
#include "engine/scene/Node.h"

void Ym_FightCustomerAnimator::Init(int customerId) {
    m_Cfg = CF0_6::Helper::DataInstance().GetConfigById(customerId);
    skeletonAnimation = GetNode()->FindIn<Puppet>(Search::All);
}

void Ym_FightCustomerAnimator::SetDirection(int x) {
    // The abs keeps a repeated call with -1 from turning him back.
    glm::vec3 scale = GetNode()->Scale();
    GetNode()->SetScale({std::abs(scale.x) * float(x), scale.y, scale.z});
}

void Ym_FightCustomerAnimator::Play(CustomerAct act) {
    if (!m_Cfg || !skeletonAnimation) return;
    const CF0_6& c = *m_Cfg;
    struct Moves {
        std::string_view once, loop;
    };
    const std::string& pass = c.RandomIdle(Random::Shared());
    // Rows follow the order of CustomerAct: Happy is 3 and plays p31 once, then loops p11.
    const Moves all[] = {{"", c.p1},  {"", c.p11},   {pass, c.p11}, {c.p31, c.p11}, {c.p21, c.p22},
                         {"", c.p22}, {c.p32, c.p2}, {c.p41, c.p3}, {"", c.p1}};
    const Moves& moves = all[int(act)];
    m_IdleDelayTick = Random::Shared().Range(2.f, 3.f);
    if (moves.once.empty()) {
        skeletonAnimation->Play(moves.loop, true);
    } else {
        skeletonAnimation->Play(moves.once);
        skeletonAnimation->Queue(moves.loop, true);
    }
}

void Ym_FightCustomerAnimator::Update() {
    if (!m_Cfg || !skeletonAnimation || skeletonAnimation->Playing() != m_Cfg->p11) return; // walks, rejoices, rages
    m_IdleDelayTick -= Time::Delta();
    if (m_IdleDelayTick < 0) Play(CustomerAct::Pass);
}
