/*
 * Builds particle emitters from markup, runs the engine's frames for a set time and compares where
 * the particles are, how many live and which events came with values worked out by hand. Make
 * turns any markup into a living node, Single narrows that to one predictable particle, and
 * InWorld brings a particle's place into the world so that turned, mirrored or moved emitters can
 * be judged by the same measure. Nothing moves between frames, so a test first changes the
 * emitter, then passes time, then looks.
 */
#include "engine/particles/Particles.h"

#include "engine/draw/Camera.h"
#include "engine/frame/Frame.h"
#include "engine/scene/Node.h"
#include "engine/scene/Template.h"

#include <gtest/gtest.h>

namespace {

// Prepare has to be done at once here, as no frame is stepped to wait for it, so the markup may
// only use what needs no loading time.
Node& Make(const std::string& text) {
    Ref<Template> made = Template::Parse(text, "test/effect");
    EXPECT_TRUE(made->Prepare().Done());
    return *made->Instantiate();
}

// One particle that starts upwards in its emitter's space and lives for two seconds, beside a node "goal".
Particles& Single(std::string_view node, std::string_view fields) {
    // The first gap takes attributes of the emitter's node, the second takes attributes of the
    // emitter. Rate 0 with a single burst of one is what makes the count certain, and without
    // looping no second particle follows.
    return *Make(fmt::format(R"(<node> <node name="goal" at="300 -40" size="20 20"/> <node {}>
        <Particles shape="Directional" directionAngle="0" rateOverTime="0" lifetime="2" loop="false" duration="0.1" {}> <burst count="1"/> </Particles>
    </node> </node>)",
                             node, fields))
                .FindIn<Particles>();
}

// Living() holds places in the emitter's own space, even for space='World', so the node's present
// transform has to be applied. A number beyond the living throws through at().
glm::vec2 InWorld(const Particles& emitter, int number = 0) { return emitter.GetNode()->ToWorld(emitter.Living().at(number).position); }

TEST(Particles, FlyAsTheirModulesSay) {
    // All cases are looked at after one of the two seconds, so at half the life. Plain flight
    // covers 100 units a second. A rotationOverLifetime of 360 has then added 180 to the 10 at the
    // start, which gives 190. An attractor without a curve has pulled halfway: {150, 30} lies in
    // the middle between {0, 100} and the goal at {300, -40}. With follow the emitter sits on the
    // goal, and 100 upwards from -40 is 60.
    struct Case {
        const char *node, *fields;
        // Gravity pulls down in the world however the node is turned or mirrored. -101.7 instead
        // of -100 comes from the frames: speed grows before each move, so at 60 frames a second
        // the fall is 200 * (1 + 2 + ... + 60) / 3600.
        glm::vec2 afterASecond; // in the world
        // -90 in a node turned by 90 is upright in the world. With alignToDirection the same -90
        // comes from flying along the emitter's x.
        float angle = 0;        // in the emitter
    } cases[] = {
        {"", "", {0, 100}},
        {"", "speedOverLifetime='0.5' startRotation='10' rotationOverLifetime='360'", {0, 50}, 190},
        {"angle='90'", "", {-100, 0}, -90}, // stands upright
        {"angle='90'", "startSpeed='0' gravity='-2'", {0, -101.7f}, -90},
        {"scale='-1 1'", "startSpeed='0' gravity='-2'", {0, -101.7f}},
        {"angle='90'", "startSpeed='0' velocityOverLifetime='1; 0' alignToDirection='true'", {0, 100}, -90},
        {"angle='90'", "startSpeed='0' velocityOverLifetime='1; 0' velocitySpace='World'", {100, 0}, -90},
        {"", "attractorTarget='goal' attractorLerp='0:0 0.5:1'", {300, -40}},
        {"", "attractorTarget='goal'", {150, 30}},
        {"", "follow='goal'", {300, 60}},
    };
    for (auto& [node, fields, place, angle] : cases) {
        SCOPED_TRACE(fmt::format("{} {}", node, fields));
        Particles& emitter = Single(node, fields);
        Frame::For(1);
        EXPECT_LT(glm::distance(InWorld(emitter), place), 0.5f) << InWorld(emitter).x << " " << InWorld(emitter).y;
        EXPECT_NEAR(emitter.Living()[0].angle, angle, 0.5f);
    }
}

// The first particle has gone 50 up when the emitter moves to {50, 0} and turns to face right. It
// must go on to {0, 100} unmoved by that, while the second flies 50 to the right from the new
// place and reaches {100, 0}.
TEST(Particles, InTheWorldTheyStayAndTheNextIsBornWhereTheEmitterIs) {
    Particles& emitter = Single("", "space='World' trailsEnabled='true'");
    Frame::For(0.5f);
    emitter.GetNode()->SetPosition(glm::vec2(50, 0));
    emitter.GetNode()->SetAngle(-90);
    // The emitter doesn't loop and its 0.1 seconds are over, so the second particle needs a new
    // Play.
    emitter.Play();
    Frame::For(0.5f);
    EXPECT_LT(glm::distance(InWorld(emitter, 0), {0, 100}), 0.1f);
    EXPECT_LT(glm::distance(InWorld(emitter, 1), {100, 0}), 0.1f);
}

TEST(Particles, ComeAtTheirTimes) {
    struct Case {
        const char* emitter;
        float seconds;
        int count;
    } cases[] = {
        {"<Particles lifetime='9'/>", 0.25f, 3}, // the first at once
        {"<Particles lifetime='9' startDelay='1' duration='2' loop='false'/>", 0.95f, 0},
        {"<Particles lifetime='9' startDelay='1' duration='1.95' loop='false'/>", 5, 20},
        {"<Particles lifetime='9' rateOverTime='0' rateOverLifetime='8' duration='2'/>", 1.1f, 4},
        {"<Particles lifetime='9' rateOverTime='0' startDelay='0.5' duration='1'><burst count='3'/></Particles>", 1.7f, 6},
        {"<Particles lifetime='0.95' prewarm='true'/>", 0.02f, 10},
        {"<Ym_UIParticleRenderer lifetime='9'/>", 0.25f, 13},
    };
    for (auto& [emitter, seconds, count] : cases) {
        Node& node = Make(fmt::format("<node>{}</node>", emitter));
        Frame::For(seconds);
        EXPECT_EQ(node.Get<Particles>()->particleCount(), count) << emitter;
    }
}

// Speed 0 keeps each particle where it was born, so the order can be read from the places: a
// quarter turn each, counterclockwise, 50 from the middle.
TEST(Particles, AnEvenBurstGoesRoundFromTheTop) {
    auto* ring = Make(
                     "<node><Particles rateOverTime='0' startSpeed='0' spreadType='Uniform' emitOnSurface='false'><burst "
                     "count='4'/></Particles></node>")
                     .Get<Particles>();
    Frame::Step();
    glm::vec2 places[] = {{0, 50}, {-50, 0}, {0, -50}, {50, 0}};
    for (int i = 0; i < 4; ++i) EXPECT_LT(glm::distance(InWorld(*ring, i), places[i]), 0.01f) << i;
}

// Single brings one burst and AddBurst appends a second, so index 0 is the one from the markup.
// Its count becomes 3, and 3 + 10 = 13; index 2 lies past the end and must change nothing.
TEST(Particles, BurstsCanBeChangedWhileItRuns) {
    Particles& emitter = Single("", "");
    emitter.AddBurst(0, 10);
    emitter.SetBurst(0, 0, 3);
    emitter.SetBurst(2, 0, 100); // there is none
    Frame::For(1);
    EXPECT_EQ(emitter.particleCount(), 13);
}

// Play and Pause reach the whole group from either member: below.Play() brings main's "start", and
// main.Pause() freezes what below has in the air. Stop only ends the births; the group counts as
// playing until the last particle of any member is gone, and then "stop" comes and destroyOnStop
// takes the node.
TEST(Particles, AGroupPausesStopsAndTellsItsStory) {
    Ref<Node> node = &Make(R"(<node> <Particles playMode="None" rateOverTime="0" destroyOnStop="true"> <burst count="2"/> </Particles>
                                     <node name="below"> <Particles lifetime="3"/> </node> </node>)");
    Particles &main = *node->Get<Particles>(), &below = *node->Find("below")->Get<Particles>();
    std::string story;
    // The inner lambda is called long after tell has returned, so it copies word and refers only
    // to story, which lives as long as the test.
    auto tell = [&](const char* word) { return [&story, word] { story += word; }; };
    Subscription listening[] = {main.SetOnStart(tell("start ")), main.SetOnFirstParticleFinish(tell("first ")),
                                main.SetOnParticleFinish(tell("one ")), main.SetOnLastParticleFinish(tell("last ")),
                                main.SetOnStop(tell("stop"))};
    below.Play();
    Frame::For(0.5f);
    main.Pause();
    glm::vec2 paused = InWorld(below);
    Frame::For(5);
    EXPECT_EQ(InWorld(below), paused);
    EXPECT_EQ(story, "start ");

    // Without its burst the second Play adds no particles to main, so the finishes that follow
    // belong to the first two.
    main.RemoveBurst(0);
    main.Play();
    main.Stop();
    Frame::For(1);
    EXPECT_EQ(story, "start start first one last one ");
    EXPECT_TRUE(main.isPlaying()) << "those below are still in the air";
    Frame::For(2);
    EXPECT_EQ(story, "start start first one last one stop");
    // The Ref turns false when its node is destroyed. main and below are plain references and are
    // not used after this point.
    EXPECT_FALSE(node);
}

TEST(Particles, OneThatIsSwitchedOnLaterPlaysToo) {
    // The middle case has a main emitter that is already finished when the child is switched on;
    // the child must play all the same.
    for (const char* main : {"loop=\"true\"", "loop=\"false\" duration=\"0.1\" lifetime=\"0.1\"", "playMode=\"OnEnable\""}) {
        Node& node = Make(fmt::format(R"(<node> <Particles {}/> <node name="later" active="false"> <Particles/> </node> </node>)", main));
        Frame::For(1);
        node.Find("later")->SetActive(true);
        Frame::For(1);
        EXPECT_GT(node.Find("later")->Get<Particles>()->particleCount(), 0) << main;
    }
}

// The line runs from -50 to 50. Three turns over 30 particles pass its end several times, and with
// -3 the running value goes below zero, so it has to wrap in both directions. Half a unit is left
// for rounding.
TEST(Particles, AnEvenSpreadStaysOnItsLineWhicheverWayItRuns) {
    for (const char* turns : {"3", "-3"}) {
        const Particles& emitter = *Make(fmt::format("<node><Particles rateOverTime='0' startSpeed='0' shape='Line' lineLength='100' "
                                                     "spreadType='Uniform' spreadLoop='{}'><burst count='30'/></Particles></node>",
                                                     turns))
                                        .Get<Particles>();
        Frame::Step();
        ASSERT_EQ(emitter.particleCount(), 30);
        for (const Particle& one : emitter.Living()) EXPECT_LT(std::abs(one.position.x), 50.5f) << turns;
    }
}

// Paused particles don't age and would hang there for good, so Stop clears them instead of letting
// them finish as it does in a running group.
TEST(Particles, StoppedInAPauseTheyVanish) {
    Particles& emitter = Single("", "");
    Frame::For(1);
    emitter.Pause();
    emitter.Stop();
    EXPECT_EQ(emitter.particleCount(), 0);
    EXPECT_TRUE(emitter.isStopped());
}

TEST(Particles, ATrailOutlivesItsParticleAndTheNextBeginsAfresh) {
    // 2.4 is 240 units a second, and 240 / 60 = 4.
    Particles& emitter = Single("", "startSpeed='2.4' trailsEnabled='true'"); // 4 units a frame
    for (int round = 0; round < 2; ++round) {
        for (int frame = 0; frame < 9; ++frame) Frame::Step();
        EXPECT_EQ(emitter.m_Trails.PointCount(emitter.Living().at(0)), 4) << "a point every third frame";
        // Nine frames and 2.2 seconds make 2.35, past the lifetime of 2. The particle still counts
        // because its trail hasn't faded; 0.3 seconds later both are gone. The second round must
        // count 4 points again, so none are left over from the first.
        Frame::For(2.2f);
        EXPECT_EQ(emitter.particleCount(), 1);
        Frame::For(0.3f);
        EXPECT_FALSE(emitter.isPlaying());
        emitter.Play();
    }
}

TEST(Particles, FollowWhatAnotherCameraShows) {
    Node& scene = Make(R"(<node>
        <node name="eye" at="100 0"> <Camera layers="Default"/> </node> <node name="dish" at="102 1"/>
        <node name="interface"> <Camera layers="UI" depth="1"/> </node>
        <node name="canvas" layer="UI"> <Canvas/> <node name="glitter"> <Particles follow="dish"/> </node> </node> </node>)");
    Frame::Step();
    // The dish is 2 right of and 1 above the camera that shows it. The interface camera stands at
    // the origin, so the same spot on the screen is {2, 1} for it, not the dish's own {102, 1}.
    EXPECT_LT(glm::distance(glm::vec2(scene.Find("canvas/glitter")->WorldPosition()), {2, 1}), 0.01f);
}

} // namespace
