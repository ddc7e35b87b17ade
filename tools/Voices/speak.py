#!/usr/bin/python3
"""Renders the lines of voices.tsv as sound files in the assets.

    apt-get install festival festvox-us-slt-hts htsengine sox ffmpeg vorbis-tools python3-numpy
    ./speak.py                                          # all lines
    ./speak.py guitar/voices/guitar_play_string_1       # only these

festival turns the text into phonemes and intonation, hts_engine turns these into spectrum and pitch. The sound itself is
made here, because hts_engine's own sound buzzes: the high frequencies of a real voice are mostly breath.
"""
import csv, os, re, subprocess, sys, tempfile
from concurrent.futures import ThreadPoolExecutor
os.environ["OPENBLAS_NUM_THREADS"] = "1"    # identical files every time, and faster
import numpy as np

VOICE = re.search(r".*\.htsvoice", subprocess.run(["dpkg", "-L", "festvox-us-slt-hts"], capture_output=True, text=True, check=True).stdout)[0]
SPEED = 0.94            # calmer than the voice's own speed
LIVELY = 1.6            # exaggerates the voice's pitch changes, which are rather flat
PAUSE = 0.34            # seconds between sentences
LOUDNESS = -18          # LUFS
RATE, STEP, SIZE, WARP = 32000, 160, 2048, 0.45     # of the voice: samples per second and per frame, spectrum size, mel scale
BREATH = 3000           # Hz above which breath is louder than tone...
BREATH_OF = {"z": 1300, "zh": 1300, "v": 1500, "dh": 1600, "jh": 1500, "b": 2200, "d": 2200, "g": 2200, "hh": 2000}  # ...and the same for these phonemes

FESTIVAL = """
(voice_cmu_us_slt_arctic_hts)
(lex.add.entry '("eigh" nn (((ey) 1))))
(lex.add.entry '("sometimes" nil (((s ah m) 1) ((t ay m z) 0))))
(define (thee utt)      ; "the" before a vowel
  (mapcar (lambda (word)
    (if (and (string-equal "the" (downcase (item.name word))) (item.next word)
             (string-equal "+" (item.feat (item.relation (item.next word) 'SylStructure) "daughter1.daughter1.ph_vc")))
        (item.set_name (item.daughtern (item.daughtern (item.relation word 'SylStructure))) "iy")))
    (utt.relation.items utt 'Word))
  utt)
(set! postlex_rules_hooks (append postlex_rules_hooks (list thee)))
(define (sounds file text)
  (let ((utt (eval (list 'Utterance 'Text text))))
    (utt.synth utt)
    (hts_dump_feats utt hts_feats_list file)))
"""

angle = np.linspace(0, np.pi, SIZE // 2 + 1)
hertz = np.maximum(angle / np.pi * RATE / 2, 50)
mel = np.exp(-1j * np.outer(np.arange(45), angle + 2 * np.arctan2(WARP * np.sin(angle), 1 - WARP * np.cos(angle))))


def smooth(values, count):
    window = np.hanning(count + 2)[1:-1]
    return np.convolve(np.pad(values, count // 2, "edge"), window / window.sum(), "valid")


def melody(pitch, voiced, ending):
    """The logarithm of the pitch for every frame, including voiceless ones."""
    frames = np.arange(len(pitch))
    pitch = np.interp(frames, frames[voiced], pitch[voiced])
    slow = smooth(pitch, 9)
    middle = slow[voiced].mean()
    glad = ending == "!"
    result = middle + (slow - middle) * LIVELY * (1.2 if glad else 1) + (pitch - slow) * 0.7 + (0.08 if glad else 0)
    if ending == "?":
        last = frames[voiced][-1]
        result += 0.33 * np.clip((frames - last + 60) / 60, 0, 1) ** 1.5
    time = frames * STEP / RATE     # a real voice is never quite steady
    return result + 0.0013 * (np.sin(29.5 * time) + np.sin(44.6 * time + 1) + np.sin(79.8 * time + 2))


def sentence(base, ending, random):
    """The sound of one sentence from hts_engine's output, without the silence around it."""
    spectrum = np.fromfile(base + ".mgc", "<f4").reshape(-1, 45).astype(float)
    pitch = np.fromfile(base + ".lf0", "<f4").astype(float)
    count, voiced = len(pitch), pitch > 0
    sounds = ["pau"] * count
    for line in open(base + ".dur"):
        start, end, context = line.split(None, 2)
        for frame in range(int(start) // 50000, min(int(end) // 50000, count)):
            sounds[frame] = re.search(r"-([a-z]+)\+", context)[1]
    pitch = np.exp(melody(pitch, voiced, ending))
    breath = np.exp(smooth(np.log([BREATH_OF.get(sound, BREATH) for sound in sounds]), 7))
    breath *= np.clip(smooth(voiced.astype(float), 7) * 1.1 - 0.1, 0.45, 1)     # voiced sounds begin and end with breath

    out, place = np.zeros(count * STEP + 2 * SIZE), 0.0
    while place < count * STEP - 1:
        frame = min(int(place / STEP), count - 1)
        next_, part = min(frame + 1, count - 1), place / STEP - frame
        mouth = np.exp((spectrum[frame] * (1 - part) + spectrum[next_] * part) @ mel)
        if voiced[min(int(place / STEP + 0.5), count - 1)]:
            period = RATE / (pitch[frame] * (1 - part) + pitch[next_] * part) * (1 + 0.006 * random.standard_normal())
            swell = 1 + 0.5 * np.cos(2 * np.pi * np.arange(round(period)) / period)
            noise = random.standard_normal(len(swell)) * swell / np.sqrt((swell ** 2).mean())
            share = 0.003 + 0.92 / (1 + (hertz / breath[frame]) ** -2.7)
            source = np.fft.rfft(noise, SIZE) * np.sqrt(share) + np.sqrt(period * (1 - share))
        else:
            period = 100
            source = np.fft.rfft(random.standard_normal(period), SIZE)
        start = int(place)
        out[start:start + SIZE] += np.fft.irfft(source * mouth * np.exp(-1j * angle * (place - start)), SIZE)
        place += period
    heard = [frame for frame in range(count) if sounds[frame] != "pau"]
    return out[max(heard[0] - 4, 0) * STEP:(heard[-1] + 14) * STEP]


def loudness(file):
    told = subprocess.run(["ffmpeg", "-nostats", "-i", file, "-af", "ebur128", "-f", "null", "-"], capture_output=True, text=True).stderr
    return float(re.findall(r"I:\s+(-?[\d.]+) LUFS", told)[-1])


def speak(name, text, folder):
    base = os.path.join(folder, name.replace("/", "-"))
    random = np.random.default_rng(1)
    pieces = []
    for number, part in enumerate(split(text)):
        each = f"{base}.{number}"
        subprocess.run(["hts_engine", "-m", VOICE, "-r", str(SPEED), "-om", each + ".mgc", "-of", each + ".lf0", "-od", each + ".dur", each + ".lab"], check=True)
        pieces += [np.zeros(int(PAUSE * RATE)), sentence(each, part[-1], random)]
    sound = np.concatenate(pieces[1:])
    (sound * 0.3 / np.abs(sound).max()).astype("<f4").tofile(base + ".f32")
    # Softens peaks, and adds a little bass and treble. No reverb, because it makes words hard to understand.
    subprocess.run(["sox", "-D", "-t", "f32", "-r", str(RATE), "-c", "1", base + ".f32", "-b", "24", base + ".soft.wav", "highpass", "70",
        "compand", "0.005,0.12", "6:-60,-60,-30,-24,-12,-12,0,-7", "0", "-60", "0.005", "bass", "+1.5", "220", "treble", "+1.5", "6000",
        "rate", "-v", "22050"], check=True, stderr=subprocess.DEVNULL)
    gain = LOUDNESS - loudness(base + ".soft.wav")
    subprocess.run(["ffmpeg", "-v", "error", "-i", base + ".soft.wav", "-af", f"volume={gain}dB,alimiter=limit=0.7:attack=3:release=50:level=0:latency=1",
        base + ".loud.wav"], check=True)
    subprocess.run(["sox", "-D", base + ".loud.wav", "-b", "16", base + ".wav", "fade", "q", "0.01", "-0", "0.03"], check=True)
    os.makedirs(os.path.dirname(name), exist_ok=True)
    subprocess.run(["oggenc", "-Q", "-q", "2", "-s", "1", "-o", name + "_en.ogg", base + ".wav"], check=True)


def split(text):
    return re.split(r"(?<=[.!?]) +", text)


if __name__ == "__main__":
    wanted = sys.argv[1:]
    here = os.path.dirname(os.path.abspath(__file__))
    os.chdir(here + "/../../assets")
    with open(here + "/voices.tsv", newline="") as table:
        lines = {row["name"]: row["spoken"] or row["text"] for row in csv.DictReader(table, delimiter="\t", quoting=csv.QUOTE_NONE)}
    lines = {name: text for name, text in lines.items() if not wanted or name in wanted}
    with tempfile.TemporaryDirectory() as folder:
        with open(folder + "/all.scm", "w") as script:
            script.write(FESTIVAL)
            for name, text in lines.items():
                for number, part in enumerate(split(text)):
                    script.write(f'(sounds "{folder}/{name.replace("/", "-")}.{number}.lab" "{part}")\n')
        subprocess.run(["festival", "-b", folder + "/all.scm"], check=True)
        with ThreadPoolExecutor(2) as workers:
            list(workers.map(lambda line: speak(*line, folder), lines.items()))
