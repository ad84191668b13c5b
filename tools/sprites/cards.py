#!/usr/bin/env python3
"""Draws the card faces: tools/sprites/cards.py

A face is paper, one large picture (the suit, or the figure of its rank), and rank and suit small at the top left,
where other cards leave them uncovered. Special cards are plates in a colour of their own. Change a colour, a suit or
a figure here and run it again.
"""
import re
from pathlib import Path

FOLDER = Path(__file__).resolve().parents[2] / 'content/sprites/cards'

FACE = """<svg xmlns='http://www.w3.org/2000/svg' width='130' height='176' viewBox='0 0 130 176'>
  <defs>
    <linearGradient id='paper' x1='0%' y1='0%' x2='0%' y2='100%'><stop offset='0' stop-color='#ffffff'/><stop offset='1' stop-color='#e9edf9'/></linearGradient>
    <linearGradient id='suit' x1='0%' y1='0%' x2='0%' y2='100%'><stop offset='0' stop-color='{light}'/><stop offset='1' stop-color='{deep}'/></linearGradient>
  </defs>
  <rect width='130' height='176' rx='18' fill='#3a4270'/>
  <rect x='4' y='4' width='122' height='168' rx='14.5' fill='#ffffff'/>
  <rect x='7' y='7' width='116' height='162' rx='12' fill='url(#paper)'/>
{picture}
  <path d='{rank}' fill='{ink}' transform='translate(32.5 33)'/>
  <path d='{shape}' fill='{ink}' transform='translate(32 73) scale(.46)'/>
</svg>
"""

EMBLEM = """  <path d='{shape}' fill='url(#suit)' transform='translate({at}) scale({size})'/>
  <path d='{shape}' fill='#ffffff' opacity='.2' transform='translate({at}) scale({size}) translate(-4.5 -5) scale(.56)'/>"""

ALCOVE = """  <defs>
    <linearGradient id='robe' x1='0%' y1='0%' x2='0%' y2='100%'><stop offset='0' stop-color='{robe}'/><stop offset='1' stop-color='{robe_shade}'/></linearGradient>
    <linearGradient id='gold' x1='0%' y1='0%' x2='0%' y2='100%'><stop offset='0' stop-color='#ffe08a'/><stop offset='1' stop-color='#f0a92e'/></linearGradient>
  </defs>
  <path d='M38 168 V106 a42 42 0 0 1 84 0 V154 a14 14 0 0 1 -14 14 Z' fill='{pale}'/>
"""

JACK = ALCOVE + """  <path d='M38 168 C38 146 54 134 80 134 C106 134 121 144 122 154 a14 14 0 0 1 -14 14 Z' fill='url(#robe)'/>
  <path d='M62 136 L80 152 L98 136 L104 140 L82 164 H78 L56 140 Z' fill='#f6c453'/>
  <path d='M73 122 H87 V137 L80 144 L73 137 Z' fill='#f6c6a6'/>
  <path d='M59 100 H101 V118 C102 127 92 128 92 124 H68 C68 128 58 127 59 118 Z' fill='{hair}'/>
  <path d='M65 100 H95 V112 C95 124 87 129 80 129 C73 129 65 124 65 112 Z' fill='#ffdcc0'/>
  <path d='M63 100 H97 V108 C89 107 82 104 78 101 C74 106 68 108 63 108 Z' fill='{hair}'/>
  <circle cx='73.5' cy='113' r='2.3' fill='#4a2f2b'/>
  <circle cx='86.5' cy='113' r='2.3' fill='#4a2f2b'/>
  <circle cx='69' cy='118.5' r='3.2' fill='#ff9c8f' opacity='0.55'/>
  <circle cx='91' cy='118.5' r='3.2' fill='#ff9c8f' opacity='0.55'/>
  <path d='M76 121 Q80 124.5 85 120' fill='none' stroke='#8a3a35' stroke-width='2.6' stroke-linecap='round' stroke-linejoin='round'/>
  <path d='M92 88 C94 68 110 64 117 72 C115 84 104 92 94 92 Z' fill='#ffffff' stroke='{dark}' stroke-width='2' stroke-linejoin='round'/>
  <path d='M96 89 Q102 77 112 73' fill='none' stroke='{dark}' stroke-width='1.6' stroke-linecap='round' stroke-linejoin='round' opacity='0.5'/>
  <path d='M57 98 C56 78 90 72 102 96 Z' fill='url(#robe)'/>
  <rect x='55' y='94' width='50' height='8' rx='4' fill='url(#gold)' stroke='#b97a1c' stroke-width='2'/>"""

QUEEN = ALCOVE + """  <path d='M80 86 C106 86 105 114 107 130 C109 144 96 146 92 142 H68 C64 146 51 144 53 130 C55 114 54 86 80 86 Z' fill='{hair}'/>
  <path d='M38 168 C38 146 54 134 80 134 C106 134 121 144 122 154 a14 14 0 0 1 -14 14 Z' fill='url(#robe)'/>
  <path d='M73 122 H87 V136 C86 143 74 143 73 136 Z' fill='#f6c6a6'/>
  <path d='M65 139 Q80 152 95 139' fill='none' stroke='#f6c453' stroke-width='4' stroke-linecap='round' stroke-linejoin='round'/>
  <circle cx='80' cy='147' r='4' fill='#ffffff' stroke='#b97a1c' stroke-width='2'/>
  <path d='M64 106 C67 98 93 98 96 106 V112 C96 124 87 129 80 129 C73 129 64 124 64 112 Z' fill='#ffdcc0'/>
  <path d='M62 112 C62 90 98 86 98 112 C92 108 86 104 82 99 C76 106 68 109 62 112 Z' fill='{hair}'/>
  <circle cx='73.5' cy='113' r='2.3' fill='#4a2f2b'/>
  <circle cx='86.5' cy='113' r='2.3' fill='#4a2f2b'/>
  <circle cx='69' cy='118.5' r='3.2' fill='#ff9c8f' opacity='0.55'/>
  <circle cx='91' cy='118.5' r='3.2' fill='#ff9c8f' opacity='0.55'/>
  <path d='M76 121 Q80 124.5 84 121' fill='none' stroke='#c23a4c' stroke-width='2.8' stroke-linecap='round' stroke-linejoin='round'/>
  <path d='M63 95 L60 77 L71 83 L80 70 L89 83 L100 77 L97 95 Q80 89 63 95 Z' fill='url(#gold)' stroke='#b97a1c' stroke-width='2.5' stroke-linejoin='round'/>
  <circle cx='80' cy='84' r='3.2' fill='{robe}'/>
  <circle cx='60' cy='76' r='2.8' fill='#ffffff' stroke='#b97a1c' stroke-width='1.5'/>
  <circle cx='100' cy='76' r='2.8' fill='#ffffff' stroke='#b97a1c' stroke-width='1.5'/>
  <circle cx='80' cy='69' r='2.8' fill='#ffffff' stroke='#b97a1c' stroke-width='1.5'/>"""

KING = ALCOVE + """  <path d='M38 168 C38 146 54 134 80 134 C106 134 121 144 122 154 a14 14 0 0 1 -14 14 Z' fill='url(#robe)'/>
  <path d='M60 136 C66 152 94 152 100 136 L106 141 C98 160 62 160 54 141 Z' fill='#ffffff'/>
  <circle cx='62' cy='146.5' r='1.5' fill='{dark}'/>
  <circle cx='72' cy='152' r='1.5' fill='{dark}'/>
  <circle cx='88' cy='152' r='1.5' fill='{dark}'/>
  <circle cx='98' cy='146.5' r='1.5' fill='{dark}'/>
  <circle cx='62' cy='112' r='4.5' fill='#ffdcc0'/>
  <circle cx='98' cy='112' r='4.5' fill='#ffdcc0'/>
  <path d='M61 97 H99 V118 C99 140 88 148 80 148 C72 148 61 140 61 118 Z' fill='{hair}'/>
  <path d='M65 98 H95 V116 C95 122 88 120 80 120 C72 120 65 122 65 116 Z' fill='#ffdcc0'/>
  <circle cx='73.5' cy='110' r='2.3' fill='#4a2f2b'/>
  <circle cx='86.5' cy='110' r='2.3' fill='#4a2f2b'/>
  <circle cx='69' cy='115.5' r='3.2' fill='#ff9c8f' opacity='0.55'/>
  <circle cx='91' cy='115.5' r='3.2' fill='#ff9c8f' opacity='0.55'/>
  <path d='M80 119 C76 115 69 117 67 122 C72 125 77 124 80 122 C83 124 88 125 93 122 C91 117 84 115 80 119 Z' fill='{hair_shade}'/>
  <path d='M76 128 Q80 131 84 128' fill='none' stroke='#8a3a35' stroke-width='2.5' stroke-linecap='round' stroke-linejoin='round'/>
  <path d='M59 102 L54 74 L68 86 L80 66 L92 86 L106 74 L101 102 Z' fill='url(#gold)' stroke='#b97a1c' stroke-width='2.5' stroke-linejoin='round'/>
  <circle cx='80' cy='93' r='4' fill='{robe}'/>
  <circle cx='68' cy='95' r='2.4' fill='#fff6cf'/>
  <circle cx='92' cy='95' r='2.4' fill='#fff6cf'/>
  <circle cx='80' cy='65' r='3.6' fill='#f6c453' stroke='#b97a1c' stroke-width='2'/>"""

# The outlines of Eurofurence Bold, all 42 high, around 0 0.
RANKS = {
    'A': 'M21 17.1Q21 18.7 19.7 19.9Q18.5 21 16.8 21Q14.5 21 13.3 18.7L8.8 9.7H-8.8L-13.4 18.7Q-14.5 21 -16.8 21Q-18.5 21 -19.7 19.9Q-21 18.7 -21 17.1Q-21 16.1 -20.5 15.1L-3.9 -18Q-2.4 -21 0 -21Q2.4 -21 3.9 -18L20.5 15.1Q21 16.1 21 17.1ZM4.8 1.6 0 -8 -4.8 1.6Z',
    '2': 'M15.9 -5.4Q15.9 0.7 12.1 4.8Q11.1 5.8 3.3 11.7H11.2Q13.3 11.7 14.6 13Q15.9 14.3 15.9 16.3Q15.9 18.4 14.6 19.7Q13.3 21 11.2 21H-10.6Q-12.7 21 -14.2 20Q-15.9 18.9 -15.9 16.9Q-15.9 14.6 -13.4 12.6Q-11.9 11.9 -8.4 10Q6.6 1.6 6.6 -5.4Q6.6 -8.1 4.8 -9.9Q3 -11.7 0.3 -11.7Q-2.3 -11.7 -4.1 -9.9Q-5.9 -8.1 -5.9 -5.4Q-5.9 -3.4 -7.2 -2.1Q-8.5 -.8 -10.6 -.8Q-12.6 -.8 -13.9 -2.1Q-15.2 -3.4 -15.2 -5.4Q-15.2 -11.9 -10.7 -16.5Q-6.1 -21 0.3 -21Q6.8 -21 11.4 -16.5Q15.9 -11.9 15.9 -5.4Z',
    '3': 'M14 -17.6Q14 -15.7 12.2 -14L4.3 -6.8Q8.5 -5.2 11 -1.5Q13.5 2.2 13.5 6.6Q13.5 12.6 9.3 16.8Q5.1 21 -.9 21Q-4.7 21 -8.1 19.1Q-11.6 17.1 -13.4 13.8Q-14 12.7 -14 11.7Q-14 10 -12.7 8.9Q-11.4 7.7 -9.8 7.7Q-8.4 7.7 -6 10.3Q-3.6 13 -.9 13Q1.7 13 3.6 11.1Q5.4 9.3 5.4 6.6Q5.4 4 3.6 2.1Q1.7 0.3 -.9 0.3Q-2.8 0.3 -5.1 1.8Q-7.3 3.4 -8.5 3.4Q-10.1 3.4 -11.3 2.2Q-12.4 1 -12.4 -.6Q-12.4 -2.4 -11 -3.7L-.9 -13H-9.9Q-11.7 -13 -12.8 -14.1Q-13.9 -15.2 -13.9 -17Q-13.9 -18.7 -12.8 -19.9Q-11.7 -21 -9.9 -21H9.4Q11.2 -21 12.5 -20.2Q14 -19.3 14 -17.6Z',
    '4': 'M15.3 5.7Q15.3 7.4 14.2 8.6Q13.1 9.7 11.3 9.7H7.8V17Q7.8 18.7 6.7 19.9Q5.6 21 3.8 21Q2 21 0.9 19.9Q-.2 18.7 -.2 17V9.7H-10.5Q-11.8 9.7 -12.4 9.6Q-13.6 9.3 -14.5 8.2Q-15.3 7.1 -15.3 5.8Q-15.3 4.5 -14.2 2.8L0.1 -18.7Q1.7 -21 3.7 -21Q6.4 -21 7.5 -18.7Q7.8 -17.9 7.8 -16.3V1.7H11.3Q13.1 1.7 14.2 2.8Q15.3 3.9 15.3 5.7ZM-.2 1.7V-3.7L-3.8 1.7Z',
    '5': 'M14.6 5.7Q14.6 12 10.1 16.5Q5.7 21 -.7 21Q-4.8 21 -8.4 18.9Q-12.2 16.8 -14 13.3Q-14.6 12.1 -14.6 11.2Q-14.6 9.6 -13.3 8.4Q-12.1 7.2 -10.4 7.2Q-8.8 7.2 -7.5 8.7L-5.1 11.5Q-3.3 13 -.7 13Q2.3 13 4.4 10.8Q6.6 8.7 6.6 5.7Q6.6 2.6 4.4 0.5Q2.3 -1.6 -.7 -1.6Q-3.3 -1.6 -5.1 -.2Q-6.3 1.2 -7.4 2.5Q-9 4.1 -10.4 4.1Q-12.1 4.1 -13.4 2.9Q-14.6 1.8 -14.6 0.1L-11.9 -17.4Q-11.3 -21 -8 -21H10.6Q12.3 -21 13.5 -19.9Q14.6 -18.7 14.6 -17Q14.6 -15.2 13.5 -14.1Q12.3 -13 10.6 -13H-4.5L-5.1 -9Q-2.9 -9.7 -.7 -9.7Q5.7 -9.7 10.1 -5.2Q14.6 -.7 14.6 5.7Z',
    '6': 'M15.3 -17Q15.3 -15.2 14.2 -14.1Q13.1 -13 11.3 -13Q5.5 -13 0.8 -9.7Q6.9 -9.4 11.1 -4.9Q15.3 -.5 15.3 5.7Q15.3 12 10.9 16.5Q6.4 21 0 21Q-6.4 21 -10.9 16.5Q-15.3 12.1 -15.3 5.7Q-15.3 -5.4 -7.6 -13.2Q0.2 -21 11.3 -21Q13.1 -21 14.2 -19.9Q15.3 -18.7 15.3 -17ZM7.3 5.7Q7.3 2.6 5.2 0.5Q3 -1.6 0 -1.6Q-3 -1.6 -5.2 0.5Q-7.3 2.6 -7.3 5.7Q-7.3 8.7 -5.2 10.8Q-3 13 0 13Q3 13 5.2 10.8Q7.3 8.7 7.3 5.7Z',
    '7': 'M15.3 -17.1Q15.3 -16.1 14.5 -14.4L-3.4 18.8Q-4.5 21 -6.8 21Q-8.5 21 -9.7 19.8Q-11 18.7 -11 17Q-11 16.1 -10.5 15L4.5 -13H-11.3Q-13.1 -13 -14.2 -14.1Q-15.3 -15.2 -15.3 -17Q-15.3 -18.7 -14.2 -19.9Q-13.1 -21 -11.3 -21H11.2Q12.9 -21 14.1 -19.9Q15.3 -18.8 15.3 -17.1Z',
    '8': 'M13.5 7.5Q13.5 13.2 9.5 17.1Q5.6 21 0 21Q-5.6 21 -9.5 17.1Q-13.5 13.2 -13.5 7.5Q-13.5 1.7 -9.1 -2.3Q-11.6 -5.5 -11.6 -9.4Q-11.6 -14.2 -8.2 -17.6Q-4.8 -21 0 -21Q4.8 -21 8.2 -17.6Q11.6 -14.2 11.6 -9.4Q11.6 -5.5 9.1 -2.3Q13.5 1.7 13.5 7.5ZM3.5 -9.4Q3.5 -10.9 2.5 -11.9Q1.5 -13 0 -13Q-1.5 -13 -2.5 -11.9Q-3.5 -10.9 -3.5 -9.4Q-3.5 -8 -2.5 -6.9Q-1.5 -5.9 0 -5.9Q1.5 -5.9 2.5 -6.9Q3.5 -8 3.5 -9.4ZM5.4 7.5Q5.4 5.3 3.8 3.7Q2.3 2.1 0 2.1Q-2.3 2.1 -3.8 3.7Q-5.4 5.3 -5.4 7.5Q-5.4 9.8 -3.8 11.4Q-2.3 13 0 13Q2.3 13 3.8 11.4Q5.4 9.8 5.4 7.5Z',
    '9': 'M15.3 -5.7Q15.3 5.5 7.6 13.2Q-.2 21 -11.3 21Q-13.1 21 -14.2 19.9Q-15.3 18.7 -15.3 17Q-15.3 15.2 -14.2 14.1Q-13.1 13 -11.3 13Q-5.5 13 -.8 9.7Q-6.9 9.4 -11.1 4.9Q-15.3 0.5 -15.3 -5.7Q-15.3 -12 -10.9 -16.5Q-6.4 -21 0 -21Q6.4 -21 10.9 -16.5Q15.3 -12 15.3 -5.7ZM7.3 -5.7Q7.3 -8.7 5.2 -10.8Q3 -13 0 -13Q-3 -13 -5.2 -10.8Q-7.3 -8.7 -7.3 -5.7Q-7.3 -2.6 -5.2 -.5Q-3 1.6 0 1.6Q3 1.6 5.2 -.5Q7.3 -2.6 7.3 -5.7Z',
    '10': 'M-4.8 16.4Q-4.8 18.4 -5.7 19.7Q-6.6 21 -8 21H-19.2Q-20.6 21 -21.5 19.7Q-22.4 18.4 -22.4 16.4Q-22.4 14.3 -21.5 13Q-20.6 11.7 -19.2 11.7H-16.9V-5.1L-18.4 -2.9Q-19.9 -.7 -21.2 -.7Q-22.5 -.7 -23.5 -2.1Q-24.5 -3.5 -24.5 -5.4Q-24.5 -7.3 -23.5 -8.7L-16.3 -19Q-14.9 -21 -13.6 -21Q-11.3 -21 -10.5 -17.9Q-10.4 -17.2 -10.4 -15.4V11.7H-8Q-6.6 11.7 -5.7 13Q-4.8 14.3 -4.8 16.4ZM24.5 0.1Q24.5 8.2 21.2 14.3Q17.6 21 12.1 21Q6.6 21 3 14.3Q-.2 8.2 -.2 0.1Q-.2 -8.1 3 -14.2Q6.6 -20.9 12.1 -20.9Q17.6 -20.9 21.2 -14.2Q24.5 -8.1 24.5 0.1ZM18 0.1Q18 -7.7 14.3 -10.8Q13.2 -11.6 12.1 -11.6Q11.1 -11.6 10 -10.8Q6.2 -7.7 6.2 0.1Q6.2 7.3 9.6 10.5Q10.9 11.7 12.1 11.7Q13.4 11.7 14.6 10.5Q18 7.3 18 0.1Z',
    'J': 'M9.3 -20.3V11.3Q9.3 15.3 6.5 18.2Q3.6 21 -.4 21Q-3 21 -5.3 19.7Q-7.6 18.3 -8.8 16.1Q-9.3 15.2 -9.3 14.4Q-9.3 13 -8.2 12Q-7.2 11 -5.8 11Q-4.4 11 -3 12.6Q-1.6 14.3 -.4 14.3Q0.8 14.3 1.7 13.4Q2.6 12.5 2.6 11.3V-20.3Q2.6 -21.8 3.5 -22.7Q4.5 -23.7 5.9 -23.7Q7.4 -23.7 8.4 -22.7Q9.3 -21.8 9.3 -20.3Z',
    'Q': 'M19.1 26.3Q19.1 27.9 18.1 28.9Q17.1 29.9 15.4 29.9Q10.1 29.9 5.5 27.1Q0.9 24.3 -1.5 19.6Q-9 19 -14.1 13.5Q-19.1 8 -19.1 0.5Q-19.1 -7.5 -13.5 -13Q-8 -18.6 0 -18.6Q8 -18.6 13.5 -13Q19.1 -7.5 19.1 0.5Q19.1 6.6 15.7 11.5Q12.2 16.4 6.5 18.5Q10 22.6 15.4 22.6Q17.1 22.6 18.1 23.6Q19.1 24.7 19.1 26.3ZM11.8 0.5Q11.8 -4.4 8.3 -7.8Q4.9 -11.3 0 -11.3Q-4.9 -11.3 -8.3 -7.8Q-11.8 -4.4 -11.8 0.5Q-11.8 4.4 -9.5 7.5Q-7.3 10.5 -3.6 11.7Q-3.7 11.3 -3.7 10.8Q-3.7 9.2 -2.6 8.2Q-1.6 7.2 0 7.2Q1.6 7.2 2.6 8.2Q3.7 9.2 3.7 10.8Q3.7 11.3 3.7 11.7Q7.3 10.5 9.6 7.4Q11.8 4.3 11.8 0.5Z',
    'K': 'M16.6 16.9Q16.6 18.5 15.3 19.8Q14.1 21 12.4 21Q10.9 21 9.6 19.7L-7.3 2.8Q-8.5 1.6 -8.5 0Q-8.5 -1.6 -7.3 -2.8L9.6 -19.7Q10.9 -21 12.4 -21Q14.1 -21 15.3 -19.8Q16.6 -18.5 16.6 -16.9Q16.6 -15.3 15.3 -14.1L1.2 0L15.3 14.1Q16.6 15.3 16.6 16.9ZM-8.5 16.9Q-8.5 18.7 -9.7 19.8Q-10.8 20.9 -12.5 20.9Q-14.3 20.9 -15.4 19.8Q-16.6 18.7 -16.6 16.9V-16.9Q-16.6 -18.7 -15.4 -19.8Q-14.3 -20.9 -12.5 -20.9Q-10.8 -20.9 -9.7 -19.8Q-8.5 -18.7 -8.5 -16.9Z',
}

RED = dict(ink='#d83a52', light='#f25a72', deep='#c42a45', dark='#8d1d36', robe='#d6405b', robe_shade='#a92742', pale='#ffe9e6')
BLACK = dict(ink='#2b2b52', light='#4b4b86', deep='#23234a', dark='#16162f', robe='#4560c4', robe_shade='#2c3f92', pale='#e3e8fa')

SUITS = {
    'clubs': dict(BLACK, hair='#6b4632', hair_shade='#4a2f22', at='78 118', size=1.28,
                  shape='M0 -30 A13 13 0 0 1 11 -9 A13 13 0 1 1 4 13 C5 24 8 28 12 31 L-12 31 C-8 28 -5 24 -4 13 A13 13 0 1 1 -11 -9 A13 13 0 0 1 0 -30 Z'),
    'diamonds': dict(RED, hair='#d9713a', hair_shade='#b0522a', at='80 118', size=1.5,
                     shape='M0 -30 L22 0 L0 30 L-22 0 Z'),
    'hearts': dict(RED, hair='#f3c05a', hair_shade='#d99a2b', at='80 115', size=1.4,
                   shape='M0 30 C-34 6 -30 -22 -13 -22 C-4 -22 0 -14 0 -9 C0 -14 4 -22 13 -22 C30 -22 34 6 0 30 Z'),
    'spades': dict(BLACK, hair='#c9cede', hair_shade='#9aa2bd', at='78 118', size=1.28,
                   shape='M0 -30 C10 -12 30 -4 30 10 C30 24 10 24 4 14 C5 24 8 28 12 31 L-12 31 C-8 28 -5 24 -4 14 C-10 24 -30 24 -30 10 C-30 -4 -10 -12 0 -30 Z'),
}

for suit, looks in SUITS.items():
    for number, (rank, outline) in enumerate(RANKS.items(), 1):
        picture = {'J': JACK, 'Q': QUEEN, 'K': KING}.get(rank, EMBLEM).format(**looks)
        (FOLDER / f'{suit}_{number}.svg').write_text(FACE.format(picture=picture, rank=outline, **looks))

# ---- Special cards ----

PLATE = """<svg xmlns='http://www.w3.org/2000/svg' width='130' height='176' viewBox='0 0 130 176'>
  <defs>
    <linearGradient id='plate' x1='0%' y1='0%' x2='0%' y2='100%'><stop offset='0' stop-color='{light}'/><stop offset='1' stop-color='{deep}'/></linearGradient>
  </defs>
  <rect width='130' height='176' rx='18' fill='{edge}'/>
  <rect x='4' y='4' width='122' height='168' rx='14.5' fill='#ffffff'/>
  <rect x='9' y='9' width='112' height='158' rx='11' fill='url(#plate)'/>
  <path d='M20 12 H110 a8 8 0 0 1 8 8 V60 C90 74 40 78 12 70 V20 a8 8 0 0 1 8 -8 Z' fill='#ffffff' opacity='.13'/>
{picture}
</svg>
"""

GO = dict(light='#8fe06a', deep='#3f9a3a', edge='#22662b')
GOLD = dict(light='#ffe08a', deep='#e8992c', edge='#b97a1c')
PAPER = dict(light='#fffaf0', deep='#f0dcb6', edge='#5b3f2b')
MAGIC = dict(light='#9a6be0', deep='#5a32a0', edge='#3d2170')
BERRY = dict(light='#f0748a', deep='#b52f4a', edge='#7d1a30')
NIGHT = dict(light='#5a5a94', deep='#2b2b52', edge='#16162f')
FLAME = dict(light='#ffb84d', deep='#d8452c', edge='#7d1a30')
GLASS = dict(light='#e6f6ff', deep='#8fc4ea', edge='#3378c9')

DIGITS = dict(RANKS, **{'1': re.split('(?<=Z)', RANKS['10'])[0]})
CROSS = 'M-7 -24 a7 7 0 0 1 14 0 V-7 H24 a7 7 0 0 1 0 14 H7 V24 a7 7 0 0 1 -14 0 V7 H-24 a7 7 0 0 1 0 -14 H-7 Z'


def shape(outline, at, size, fill='#ffffff', rim=None):
    path = "  <path d='{}' fill='{}'{} transform='translate({}) scale({})'/>\n"
    around = path.format(outline, rim, f" stroke='{rim}' stroke-width='{8 / size:.1f}' stroke-linejoin='round'", at, size)
    return (around if rim else '') + path.format(outline, fill, '', at, size)


def icon(name, x, y, width):
    """Another sprite as part of this one."""
    text = (FOLDER.parent / f'{name}.svg').read_text()
    left, top, wide, _ = map(float, re.search("viewBox='([^']*)'", text)[1].split())
    inside = re.sub('^<svg[^>]*>|</svg>\\s*$', '', text).replace("id='", "id='of-").replace('url(#', 'url(#of-')
    size = width / wide
    return f"  <g transform='translate({x - left * size:.2f} {y - top * size:.2f}) scale({size:.3f})'>{inside}</g>\n"


def plate(name, colors, picture):
    (FOLDER / f'{name}.svg').write_text(PLATE.format(picture=picture.rstrip('\n'), **colors))


for count in range(1, 6):
    digit = shape(DIGITS[str(count)], '102 48' if count == 1 else '88 48', 1.2, rim=GO['edge'])
    # The number stands at the top, where it is seen while the card is still covered.
    backs = ''.join(icon('cards/back', 42 + 11 * i - 5.5 * (count - 1), 92, 46) for i in range(count))
    plate(f'plus_{count}', GO, shape(CROSS, '42 48', .76, rim=GO['edge']) + digit + backs)
plate('dice', MAGIC, icon('icons/lucky_dice', 20, 43, 90))
plate('dice_bonus', BERRY, icon('icons/lucky_dice', 20, 43, 90))
plate('key', PAPER, icon('icons/key', 22, 45, 86))
DOOR = """  <path d='M16 160 V66 a49 49 0 0 1 98 0 V160 Z' fill='#c3cbe2' stroke='#5d6788' stroke-width='3' stroke-linejoin='round'/>
  <path d='M16 128 H114 M16 97 H114 M16 66 H114 M65 66 L25 38 M65 66 L51 19 M65 66 L79 19 M65 66 L105 38' stroke='#5d6788' stroke-width='2'/>
  <path d='M28 160 V67 a37 37 0 0 1 74 0 V160 Z' fill='#b9783f' stroke='#5b3f2b' stroke-width='4' stroke-linejoin='round'/>
  <path d='M46 36 V160 M65 30 V160 M84 36 V160' stroke='#8a5a3a' stroke-width='2.5'/>
  <path d='M35 62 A30 30 0 0 1 52 40' fill='none' stroke='#ffffff' stroke-width='4' stroke-linecap='round' opacity='.4'/>
  <path d='M29 70 H101 M29 138 H101' stroke='#3a4270' stroke-width='9'/>
  <path d='M37 70 h0 M93 70 h0 M37 138 h0 M65 138 h0 M93 138 h0' stroke='#ffe08a' stroke-width='4.5' stroke-linecap='round'/>
  <rect x='45' y='63' width='40' height='52' rx='17' fill='#f6c453' stroke='#8f5a12' stroke-width='3.5'/>
  <path d='M52 78 a11 11 0 0 1 9 -9' fill='none' stroke='#ffffff' stroke-width='3' stroke-linecap='round' opacity='.7'/>
  <path d='M61 90 a8 8 0 1 1 8 0 l3 15 h-14 Z' fill='#4a2c0c'/>
"""
plate('door', PAPER, DOOR)
HAMMER = """  <g transform='translate(63 102) rotate(35)' stroke-width='4' stroke-linejoin='round'>
    <rect x='-7' y='-14' width='14' height='66' rx='7' fill='#b9783f' stroke='#5b3f2b'/>
    <rect x='-30' y='-34' width='60' height='32' rx='8' fill='#8793b8' stroke='#272d47'/>
    <rect x='-9' y='-36' width='18' height='36' rx='4' fill='#f6c453' stroke='#8f5a12'/>
    <path d='M-23 -27 h8 M15 -27 h8' stroke='#eef2fb' stroke-linecap='round'/>
  </g>
"""
plate('fire', FLAME, shape('M0 44 C-34 44 -38 10 -20 -10 C-20 4 -12 6 -10 0 C-14 -22 2 -40 10 -46 C8 -28 34 -14 32 14 C31 34 18 44 0 44 Z', '66 78', 1.35, '#fff1b0', FLAME['edge'])
      + HAMMER)
SHINE = "  <path d='M26 120 L90 32 H108 L26 146 Z M48 146 L110 62 V80 L62 146 Z' fill='#ffffff' opacity='.65'/>\n"
plate('mirror', GLASS, SHINE)
plate('mirror_wild', GLASS, SHINE + icon('icons/star', 31, 52, 68))
plate('windmill_back', dict(light='#8ccbfa', deep='#3378c9', edge='#1d4a86'), icon('icons/windmill', 24, 44, 82))

# Two ranks at once, and cards that match only their colour.
NEXT = {'J': 'Q', 'Q': 'K', 'K': 'A'}
for color, suit, tint in (('black', 'spades', NIGHT), ('red', 'hearts', BERRY)):
    looks = SUITS[suit]
    emblem = shape(looks['shape'], '82 122', 1.1)
    for number, (rank, outline) in enumerate(RANKS.items(), 1):
        plate(f'tint_{color}_{number}', tint, shape(outline, '34 36', 1) + shape(looks['shape'], '34 76', .46) + emblem)
        if rank not in NEXT:
            continue
        after = RANKS[NEXT[rank]]
        plate(f'tint_double_{color}_{number}', tint, shape(outline, '34 36', 1) + shape(after, '34 87', 1) + emblem)
        both = FACE.format(picture=EMBLEM.format(**dict(looks, at='84 122', size=1.1)), rank=outline, **looks)
        small = re.search(r"  <path[^>]*translate\(32 73\) scale\(.46\)'/>\n", both)[0]
        (FOLDER / f'double_{color}_{number}.svg').write_text(both.replace(small, shape(after, '32.5 86', 1, looks['ink'])))

back = (FOLDER / 'back.svg').read_text()
(FOLDER / 'back_bonus.svg').write_text(back.replace('#4c67c9', '#f0748a').replace('#2a3a8c', '#a92742'))

# Laid over the faces of bonus levels.
(FOLDER / 'rim.svg').write_text("""<svg xmlns='http://www.w3.org/2000/svg' width='130' height='176' viewBox='0 0 130 176'>
  <rect x='4' y='4' width='122' height='168' rx='14.5' fill='none' stroke='#b97a1c' stroke-width='8'/>
  <rect x='4' y='4' width='122' height='168' rx='14.5' fill='none' stroke='#f6c453' stroke-width='5'/>
</svg>
""")
